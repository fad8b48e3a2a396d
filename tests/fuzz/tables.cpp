// The table asset is read, or refused with a Fault.

#include "config/client_config_db.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    try {
        make<ClientConfigDB>()->read({data, data + size});
    } catch (const Fault&) {
    }
    return 0;
}
