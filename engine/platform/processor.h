#pragma once

namespace engine::Device {

int processorMhz();  // at its fastest; 0 where the system doesn't tell

}
