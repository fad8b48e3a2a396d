/*
 * Carries out a clicked link by passing its text to XmlDataParse.
 */
#include "core/ask_game.h"
#include "tasks/xml_data_parse.h"

void Game::runLink(const Text& link)
{
    XmlDataParse::mInstance->ParseLinkText(link);
}
