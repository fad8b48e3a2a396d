#pragma once

// Gives every test the program as it was before the first test: without a scene, with the first
// values in the static fields of the client's classes, with empty tables, and on a device without
// settings or files.
void startEveryTestAfresh();
