/*
 * Answers how many mails there are from the list in EmailControllerData::mEmail.
 */
#include "core/ask_game.h"
#include "social/mail/email_controller_data.h"

int32_t Game::mailCount()
{
    return EmailControllerData::mEmail.size();
}
