// Who may write to a shared file, as lists show it.
#pragma once

#include "outside/tarnell/tarnell.h"

#include <QIcon>

class QWidget;

enum class ShareStatus { None, Writable, Administrator, ReadOnly, Missing };

// Costs a look at the network.
ShareStatus shareStatusOf(const CsharedFileElement&);
// In the window's colours; empty for None.
QIcon shareStatusPicture(ShareStatus, const QWidget& window);
