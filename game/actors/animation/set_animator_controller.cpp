/*
 * Keeps a model's controller name and the key that GetControllerName looks up in the table of
 * DisplayGround. OneKeySetWingPoint fills the name from the animator, ChangeName and ToLower
 * rework it, and OneKeySetControllerKey then copies it into the key.
 */
#include "actors/animation/set_animator_controller.h"

#include "engine/animation/animator.h"
#include "engine/base/letter_case.h"
#include "world/scene/display_ground.h"

Text SetAnimatorController::GetControllerName() const
{
    return DisplayGround::animatorControllerDic.get(controllerKey);
}

void SetAnimatorController::OneKeySetControllerKey()
{
    controllerKey = controllerName;
}

void SetAnimatorController::OneKeySetWingPoint()
{
    controllerName = node()->component<Animator>()->controller()->name();
}

void SetAnimatorController::ChangeName()
{
    // The search minds upper and lower case, so ToLower has to run before this for a name like
    // Mage_show; mage_show becomes 101_show.
    constexpr std::pair<std::string_view, const char*> jobs[] = {
        {"swordsman", "100"}, {"mage", "101"}, {"archer", "102"}, {"dancer", "103"}};
    // Each word is replaced until none is left. This ends because no number contains a word.
    for (const auto& [word, number] : jobs)
        for (size_t at; (at = controllerName.find(word)) != Text::npos;)
            controllerName.replace(at, word.size(), number);
}

void SetAnimatorController::ToLower()
{
    controllerName = lowerCase(controllerName);
    controllerNameForCreateChar = lowerCase(controllerNameForCreateChar);
}
