#include "core/small_records.h"

#include "engine/web.h"

bool WWWExt::HasNoError(const Ref<WebRequest>& request)
{
    return request->error().empty();
}
