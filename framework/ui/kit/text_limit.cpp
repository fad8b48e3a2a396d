/*
 * Cuts an input's text to a limit and counts what is left.
 */
#include "ui/kit/text_limit.h"

#include "core/global.h"
#include "engine/base/utf8.h"
#include "engine/widgets/controls.h"

int32_t limitText(const Ref<TextInput>& input, int32_t limit, const Text& noticeKey)
{
    const Text fitting(firstUnits(input->value(), limit));
    // Text that fits isn't written back and gives no notice.
    if (fitting != input->value()) {
        input->setValue(fitting);
        if (!noticeKey.empty())
            Global::Alert(noticeKey, true, limit);
    }
    // Counts whole characters, while the cut goes by the units of `firstUnits`.
    int32_t written = 0;
    for (size_t at = 0; at < fitting.size(); nextCharacter(fitting, at))
        ++written;
    return written;
}
