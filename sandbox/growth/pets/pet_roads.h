#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/tour/shared_road.h"

// A road into the window of pets.
struct PetRoad : ForgeRoad {
protected:
    Routine openPets(Text tab = {});
    Routine openPet(Text name);     // from its card
    Routine touch(Ref<Node> node);  // one of several that are alike
    void emptyPetBag();
};

// A beginner reaches level 5, and gets his first pet: the guide leads to it, it grows, follows him
// over the next map, and fights beside him.
struct FirstPetRoad : PetRoad {
    Routine travel() override;

private:
    Routine followGuide();
    Routine walkTogether();
    Routine fightTogether();
};

// An egg short; then another pet is hatched, sent out, and lends him its skill.
struct PetHatchingRoad : PetRoad {
    Routine travel() override;
};

// Meals up to a break-through, training once and many times, and a new star.
struct PetGrowthRoad : PetRoad {
    Routine travel() override;

private:
    Routine level();
    Routine train();
};

// A piece is put on, locked, and taken off; a hole that is still closed says when it opens.
struct PetEquipmentRoad : PetRoad {
    Routine travel() override;

private:
    Routine tapHole(int32_t hole);
};

// A worn piece swallows others and rises; a locked one is spared.
struct PetTrainingRoad : PetRoad {
    Routine travel() override;
};

// Two pieces are too few; the third makes a better one of them.
struct PetFusionRoad : PetRoad {
    Routine travel() override;
};

// A mine is opened and worked in; its pet is changed, and what it has found collected. Then he
// joins strangers, and plunders others.
struct PetMinesRoad : PetRoad {
    Routine travel() override;

private:
    Routine open();
    Routine work();
    Routine visitStrangers();
};

// One leaves his mine alone, and another takes a part of what is in it.
struct MinePlunderRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};

// A fetter lacks a pet, and is activated with it; a skill of the hero grows with his pets.
struct PetBondsRoad : PetRoad {
    Routine travel() override;
};
