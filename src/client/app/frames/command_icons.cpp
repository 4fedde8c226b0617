/*
 * Gives every command an empty icon, whichever id is passed.
 */
#include "client/app/frames/command_icons.h"

QIcon commandIcon(CommandId)
{
    return {};
}
