// Small pictures of who may write into a shared memory.
#pragma once

#include "transmem/models/memory_kinds.h"

#include <QIcon>

// None for a memory that is not shared.
QIcon SharingPicture(mavo::TmNetSharingPermission permission);
