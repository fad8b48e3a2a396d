#pragma once

#include "engine/names.h"

// Notes on a model which controller it uses, for scripts and for those who prepare models.
class SetAnimatorController : public Component {
public:
    Text GetControllerName() const;  // by its key; empty for an unknown one
    void OneKeySetControllerKey();
    void OneKeySetWingPoint();  // takes the name from the machine on its node
    void ChangeName();          // writes the jobs in it as their numbers
    void ToLower();

    Text controllerKey, controllerName, controllerNameForCreateChar;
};
