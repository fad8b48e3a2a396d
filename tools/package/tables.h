#pragma once

#include "engine/base/containers.h"

#include <filesystem>

// Makes the table asset from texts that a game designer edits. `folder` holds a file for each
// table, named after its rows' class:
//
//   # itemdefDB.yaml
//   4001: {_name: 经验丹, _quality: 3}
//
// Columns that are left out are 0 or empty. Records are lists of their values, [4001, 3]; a row
// with one column may be that column's value alone. The tables of plain texts lie in the folder
// "grids". What is wrong throws a Fault with the file, the line and the column.
engine::Bytes packTables(const std::filesystem::path& folder);
