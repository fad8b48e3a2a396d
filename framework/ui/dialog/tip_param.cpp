#include "ui/dialog/tip_param.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/preload_text.h"

// The dialog is needed before the tables have loaded, so its texts come with the channel's assets.
// Where these lack a text, it is taken from the tables.
static Text standardText(const Text& key)
{
    const Text text = preloadText(key);
    return text.empty() && !JsonDB::words_configDBDict.empty() ? Global::GetTip(key) : text;
}

TipParam::TipParam()
    : Title(standardText("Title_Tip")),
      LButtonFont(standardText("Cancel")),
      RButtonFont(standardText("Sure")),
      MButtonFont(standardText("CommonTips_C_T_D_11302")),
      GouFont(standardText("CommonTips_C_no_tip_today"))
{
}
