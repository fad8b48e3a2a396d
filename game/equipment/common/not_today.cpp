/*
 * Stores the current day under the character's name and the question, so a choice holds for one
 * character and lapses by itself when the stored day no longer equals today.
 */
#include "equipment/common/not_today.h"

#include "core/global.h"
#include "engine/platform/device.h"
#include "equipment/common/forge_page.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

namespace notToday {

static Text keyOf(const Text& question)
{
    return Global::mInterClient->mMainCharacter->mName + question;
}

bool isChosen(const Text& question)
{
    return Settings::getText(keyOf(question)) == forgePage::today();
}

void choose(const Text& question, bool isChosen)
{
    if (isChosen)
        Settings::set(keyOf(question), forgePage::today());
    else
        Settings::remove(keyOf(question));
}

}
