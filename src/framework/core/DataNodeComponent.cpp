/*
 * Finds a value by its path after unifying the separators, so "shop/door" and "shop.door" reach
 * the same entry.
 */
#include "framework/core/DataNodeComponent.h"

Value DataNodeComponent::GetData(const std::string& path) const {
    const auto node = nodes.find(Normalised(path));
    return node == nodes.end() ? Value() : node->second;
}

std::string DataNodeComponent::Normalised(std::string path) {
    for (char& each : path)
        if (each == '/' || each == '\\') each = '.';
    return path;
}
