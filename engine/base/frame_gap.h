#pragma once

namespace engine::Clock {

// From the beginning of the last frame to that of this one: frame times leave most of a pause out,
// but a clock that counts them mustn't.
double sinceLastFrame();

}
