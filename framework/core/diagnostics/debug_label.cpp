/*
 * Every body is empty, so calls from C++ change nothing.
 */
#include "core/diagnostics/debug_label.h"

void BQDebug::DebugLog(const Value&) {}

void BQDebug::HideLabel() {}

void BQDebug::InitPos(const Value&) {}

void BQDebug::onEnable() {}

void BQDebug::onDisable() {}
