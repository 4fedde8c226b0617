// The five factories: all that libSadrel.so exports.
#include "engine/exchange/file_reader.h"
#include "engine/exchange/file_writer.h"
#include "engine/store/engine.h"
#include "engine/store/entry.h"
#include "engine/store/properties.h"

namespace {

// Object is named by the caller, Interface follows from the out-pointer; Object must derive from
// it.
template <class Object, class Interface> int create(Interface** object)
{
    // Tested first, since the next statement already writes through the pointer. Clearing it there
    // means that a constructor that throws leaves the caller with null, not with an old address.
    if (!object)
        return mvtm::BadArgument;
    *object = nullptr;
    return mvtm::guarded([&] {
        *object = new Object;
        return mvtm::Ok;
    });
}

} // namespace

int tm_create_engine(mvtm::TMMemoryEngine** engine)
{
    return create<mvtm::Engine>(engine);
}
int tm_create_entry(mvtm::TMEntry** entry)
{
    return create<mvtm::Entry>(entry);
}
int tm_create_file_reader(mvtm::TMFileReader** reader)
{
    return create<mvtm::FileReader>(reader);
}
int tm_create_file_writer(mvtm::TMFileWriter** writer)
{
    return create<mvtm::FileWriter>(writer);
}
int tm_create_properties(mvtm::TMProperties** properties)
{
    return create<mvtm::Properties>(properties);
}
