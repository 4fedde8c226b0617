// The first edition's module is as everything says that knows of no edition.
#include "transmem/module/module.h"

const tmmodule::Edition tmmodule::edition;
