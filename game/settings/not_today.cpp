/*
 * Keeps today's date under the hero's name plus the question. A wish needs no cleaning up: once
 * the date differs from the stored one, isChosen returns false.
 */
#include "settings/not_today.h"

#include "core/global.h"
#include "core/text/date_text.h"
#include "engine/platform/device.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

namespace notToday {

// Needs the main character, so that heroes with different names have separate wishes.
static Text keyOf(const Text& question)
{
    return Global::mInterClient->mMainCharacter->mName + question;
}

bool isChosen(const Text& question)
{
    return Settings::getText(keyOf(question)) == todayText();
}

void choose(const Text& question, bool isChosen)
{
    if (isChosen)
        Settings::set(keyOf(question), todayText());
    else
        Settings::remove(keyOf(question));
}

}
