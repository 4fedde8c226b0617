// wscript SCRIPT [ARGUMENT…]
#include "outside/wscript/script_engine.h"

#include <QCoreApplication>

#include <cstdio>

int main(int count, char** words)
{
    QCoreApplication application(count, words);
    // The first argument is the program itself; behind it come the script and then the words that
    // are handed to the script.
    QStringList arguments = QCoreApplication::arguments().mid(1);
    if (arguments.isEmpty()) {
        std::fputs("wscript SCRIPT [ARGUMENT...]\n", stderr);
        return 2;
    }
    const QString file = arguments.takeFirst();
    return ScriptEngine(file, arguments).run();
}
