// Pictures of the commands, drawn for the desktop's colours and for any size.
#pragma once

#include "platform/window/command_id.h"

#include <QIcon>

// An empty icon for a command without a picture.
QIcon commandIcon(CommandId id);

QIcon programIcon();
