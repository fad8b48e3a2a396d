/*
 * Sets the label once, on creation; an unknown key leaves its text alone.
 */
#include "ui/kit/text_of_key.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"

void TextOfKey::onCreate()
{
    if (JsonDB::words_configDBDict.has(key))
        node()->component<Label>()->setText(Global::GetTip(key));
}
