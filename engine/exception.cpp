#include "engine/exception.h"
