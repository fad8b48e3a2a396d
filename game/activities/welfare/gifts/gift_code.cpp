/*
 * Takes the code that the player has typed and passes it to the SDK manager, unless it is blank or
 * the player is on a cross server.
 */
#include "activities/welfare/gifts/gift_code.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "core/text/trim.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/quick_taps.h"

void CDKeyData::onStart()
{
    mInput->setDefaultText(Global::GetTip("C_K_input_num"));
}

void CDKeyData::Button_Click()
{
    const Text code(trimmed(mInput->value()));
    if (code.empty())
        Global::Alert("C_K_input_num", true);
    else if (Global::IsInCrossServer())
        Global::Alert("CDK_L_10685", true);
    else {
        Ui::spendTap();
        GameSdkManager::_instance()->GetGiftBag(code);
    }
}

Text CDKeyData::GetJsonText(const Text& src, const Text& start, const Text& end) const
{
    const size_t from = src.find(start), last = src.rfind(end);
    // The last check keeps the unsigned length from wrapping. For "ab{x}c" with "{" and "}", from
    // is 2 and last is 4, which gives "{x}".
    if (from == Text::npos || last == Text::npos || last < from)
        return "";
    return src.substr(from, last - from + 1);
}
