#pragma once

#include "engine/names.h"

// Keeps the name of the controller that a model uses, for scripts and for those who prepare models.
class SetAnimatorController : public Component {
public:
    Text GetControllerName() const;  // empty if the key is unknown
    void OneKeySetControllerKey();
    void OneKeySetWingPoint();  // takes the name from the node's animator
    void ChangeName();          // replaces the names of jobs in it by their numbers
    void ToLower();

    Text controllerKey, controllerName, controllerNameForCreateChar;
};
