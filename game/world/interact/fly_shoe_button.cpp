#include "world/interact/fly_shoe_button.h"

Ref<FlyShoeButton> FlyShoeButton::Instance;

void FlyShoeButton::onCreate()
{
    Instance = this;
}

void FlyShoeButton::ShowFlyButton()
{
    node()->setActive(true);
}

void FlyShoeButton::HideFlyButton()
{
    node()->setActive(false);
}
