#pragma once
#include <cstdint>
#include <pugixml.hpp>
#include <string>
#include <string_view>

class NodeAttribute {
public:
    explicit NodeAttribute(pugi::xml_attribute attribute) : attribute_(attribute) {}
    bool IsValid() const { return !attribute_.empty(); }
    NodeAttribute NextAttribute() const { return NodeAttribute(attribute_.next_attribute()); }

    std::string GetName() const { return attribute_.name(); }
    std::string GetValue() const { return attribute_.value(); }
    bool GetBool() const { return attribute_.as_bool(); }
    int GetInt() const { return attribute_.as_int(); }
    std::uint32_t GetUInt() const { return attribute_.as_uint(); }
    std::int64_t GetInt64() const { return attribute_.as_llong(); }
    std::uint64_t GetUInt64() const { return attribute_.as_ullong(); }
    float GetFloat() const { return attribute_.as_float(); }
    double GetDouble() const { return attribute_.as_double(); }

private:
    pugi::xml_attribute attribute_;
};

// A node of a document; valid as long as the document exists. Past the last child or attribute the node is
// invalid, and has no name, text or children.
class NodeElement {
public:
    explicit NodeElement(pugi::xml_node node = {}) : node_(node) {}
    bool IsValid() const { return !node_.empty(); }
    NodeElement FirstNode() const { return NodeElement(node_.first_child()); }
    NodeElement NextSibling() const { return NodeElement(node_.next_sibling()); }
    NodeAttribute FirstAttribute() const { return NodeAttribute(node_.first_attribute()); }

    std::string GetName() const { return node_.name(); }
    std::string GetValue() const { return node_.value(); }
    int GetChildNodeCount() const { return int(std::distance(node_.begin(), node_.end())); }

    int GetAttributeCount() const {
        return int(std::distance(node_.attributes_begin(), node_.attributes_end()));
    }

    // Missing attributes and invalid numbers are read as "", 0 or false.
    bool HasAttribute(const char* name) const { return Get(name).IsValid(); }
    std::string Attribute(const char* name) const { return Get(name).GetValue(); }
    bool AttributeBool(const char* name) const { return Get(name).GetBool(); }
    int AttributeInt(const char* name) const { return Get(name).GetInt(); }
    std::uint32_t AttributeUInt(const char* name) const { return Get(name).GetUInt(); }
    float AttributeFloat(const char* name) const { return Get(name).GetFloat(); }

private:
    NodeAttribute Get(const char* name) const { return NodeAttribute(node_.attribute(name)); }
    pugi::xml_node node_;
};

// Reads the small XML files of the client: feature switches, versions, server lists.
//
//     PugiXmlParser xml;
//     if (!xml.Load(text)) return;
//     for (NodeElement node = xml.FirstNode().FirstNode(); node.IsValid(); node = node.NextSibling())
//         if (node.GetName() == "define") switches[node.Attribute("name")] = node.Attribute("value");
class PugiXmlParser {
public:
    bool Load(std::string_view text);   // returns false and logs the error if it can't be parsed
    NodeElement FirstNode() const { return NodeElement(document_).FirstNode(); }   // the root element

private:
    pugi::xml_document document_;
};
