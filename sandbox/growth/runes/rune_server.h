#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The runes and glyphs of a role.
struct Talents {
    struct Page {
        std::map<int32_t, int32_t> levels;  // by kind, from 1 on
        int32_t chosen = 0;                 // the kind that the player has chosen, or 0
    };
    Page runes, glyphs;
};

// Lets players choose runes and glyphs, and raise the chosen one.
class RuneServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;

    static bool canRaiseRune(const Role& role);
    static bool canRaiseGlyph(const Role& role);

private:
    struct Kinds;

    void showRunes(Session& session);
    void showGlyphs(Session& session);
    void chooseRune(Session& session, const Text& talent);
    void chooseGlyph(Session& session, const Text& talent);
    void raiseRune(Session& session, const Text& howFar);
    void raiseGlyph(Session& session, const Text& howFar);

    void show(Session& session, const Kinds& kinds);
    void choose(Session& session, const Kinds& kinds, const Text& talent);
    void raise(Session& session, const Kinds& kinds, const Text& howFar);
    static void tellNeeds(Session& session, const Kinds& kinds);
    void tellPower(Session& session);
};

}
