// Finding texts on a web page: a script that runs inside the page, unseen by the page's own scripts.
#pragma once

#include <QString>

struct FindHistory;

// Selects the nearest match of any of the texts before or behind the selection, and brings it into view; at
// the end it goes on from the other end. Its result tells whether there was one.
QString searchScript(const FindHistory& wanted, bool forward);
