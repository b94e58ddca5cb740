#pragma once

#include <string>

// Functions that return the XML of nodes for a graph's file.

inline std::string Node(const std::string& kind, int id, const std::string& keys) {
    return "<" + kind + " ID='" + std::to_string(id) + "'>" + keys + "</" + kind + ">";
}
inline std::string Key(const std::string& name, const std::string& value) {
    return "<f name='" + name + "' val='" + value + "'/>";
}
inline std::string Key(const std::string& name, int value) {
    return Key(name, std::to_string(value));
}
/// A node that writes "Debug Break" to the log when the flow reaches it.
inline std::string DebugNode(int id) {
    return Node("DebugFlowNode", id, Key("mbBreak", "True"));
}
