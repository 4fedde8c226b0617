// Tells what a part of the program does itself from what happens while it waits in an event loop.
#pragma once

#include <QThread>

#include <utility>

class OwnTurn
{
public:
    // Around the work. A turn within another one ends it until its own end.
    class Scope
    {
    public:
        explicit Scope(OwnTurn& turn)
            : turn(turn), before(std::exchange(turn.loop, QThread::currentThread()->loopLevel()))
        {}
        ~Scope() { turn.loop = before; }
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        OwnTurn& turn;
        const int before;
    };
    bool isOn() const { return loop == QThread::currentThread()->loopLevel(); }
    bool hasBegun() const { return loop >= 0; } // and perhaps waits

private:
    int loop = -1;
};
