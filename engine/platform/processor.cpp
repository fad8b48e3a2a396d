/*
 * Converts the top frequency of cpu0 from kilohertz: 2800000 gives 2800.
 */
#include "engine/platform/processor.h"

#include <fstream>

int engine::Device::processorMhz()
{
    int kilohertz = 0;
    std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz;
    return kilohertz / 1000;
}
