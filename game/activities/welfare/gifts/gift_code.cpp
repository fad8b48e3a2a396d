#include "activities/welfare/gifts/gift_code.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "engine/widgets/controls.h"

static Text withoutSpacesAround(const Text& typed)
{
    constexpr const char* spaces = " \t\r\n";
    const size_t begin = typed.find_first_not_of(spaces);
    return begin == Text::npos ? Text()
                               : typed.substr(begin, typed.find_last_not_of(spaces) + 1 - begin);
}

void CDKeyData::onStart()
{
    mInput->setDefaultText(Global::GetTip("C_K_input_num"));
}

void CDKeyData::Button_Click()
{
    if (mInput->value().empty())
        Global::Alert("C_K_input_num", true);
    else if (Global::IsInCrossServer())
        Global::Alert("CDK_L_10685", true);
    else
        GameSdkManager::_instance()->GetGiftBag(withoutSpacesAround(mInput->value()));
}
