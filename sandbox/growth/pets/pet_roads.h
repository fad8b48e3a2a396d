#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/tour/shared_road.h"

// The base of roads through the window of pets.
struct PetRoad : ForgeRoad {
protected:
    Routine openPets(Text tab = {});
    Routine openPet(Text name);     // by its card
    Routine touch(Ref<Node> node);  // taps one of several widgets that look alike
    void emptyPetBag();
};

// A beginner reaches level 5 and gets his first pet. A guide leads him to its panel, where he feeds
// it. The pet follows him to the next map, and fights for him.
struct FirstPetRoad : PetRoad {
    Routine travel() override;

private:
    Routine followGuide();
    Routine walkTogether();
    Routine fightTogether();
};

// The player is one egg short at first. Then he hatches another pet and sends it out, and it lends
// him its skill.
struct PetHatchingRoad : PetRoad {
    Routine travel() override;
};

// The player feeds a pet up to a break-through. He trains it once, then many times at once, and it
// gains a star.
struct PetGrowthRoad : PetRoad {
    Routine travel() override;

private:
    Routine level();
    Routine train();
};

// The player locks and unlocks a piece, puts two on a pet, and takes one off. A closed hole says
// when it opens.
struct PetEquipmentRoad : PetRoad {
    Routine travel() override;

private:
    Routine tapHole(int32_t hole);
};

// A worn piece swallows others, and rises.
struct PetTrainingRoad : PetRoad {
    Routine travel() override;
};

// The player can't fuse two pieces. With a third one he gets a better piece.
struct PetFusionRoad : PetRoad {
    Routine travel() override;
};

// The player opens a mine, looks at the pets that could dig there, and collects what his pet has
// found. Then he plunders one strange mine, and joins another.
struct PetMinesRoad : PetRoad {
    Routine travel() override;

private:
    Routine open();
    Routine work();
    Routine visitStrangers();
};

// The first player doesn't collect what his mine holds, and the second takes a part of it.
struct MinePlunderRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// The player lacks a pet for a fetter, gets it, and activates the fetter. Then he raises a skill
// that his pets have given him.
struct PetBondsRoad : PetRoad {
    Routine travel() override;
};
