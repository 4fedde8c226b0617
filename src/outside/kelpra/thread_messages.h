// For work whose messages belong into a list instead of before the user, such as the files of a batch.
#pragma once

#include "outside/kelpra/kelpra.h"

// As long as it lives, what this thread says goes to `presenter`.
class ThreadMessages
{
public:
    explicit ThreadMessages(MessagePresenter& presenter);
    ~ThreadMessages();
    ThreadMessages(const ThreadMessages&) = delete;
    ThreadMessages& operator=(const ThreadMessages&) = delete;

private:
    MessagePresenter* const before;
};
