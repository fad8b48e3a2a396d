#pragma once

// Gives every test the program as it was before the first: no scene, the static fields of the
// client's classes as they began, the tables empty, and a device without settings or files.
void startEveryTestAfresh();
