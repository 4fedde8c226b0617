// The way of a finished document to the printer. Nothing reaches the queue before it is complete, so that
// what the user stops on the way is not printed in part.
#pragma once

#include "platform/files/path.h"

class QPrinter;

// The PDF document has the paper's size and only the wanted pages, the first of them first. False: the
// printer does not take it.
[[nodiscard]] bool sendToQueue(const platform::Path& pdf, const QPrinter& printer);
