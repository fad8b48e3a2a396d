/*
 * Counts a web request as free of errors while its error text is empty.
 */
#include "core/helpers/small_records.h"

#include "engine/platform/web.h"

bool WWWExt::HasNoError(const Ref<WebRequest>& request)
{
    return request->error().empty();
}
