/*
 * Walks through the shader folder and has the device compile each file that has a Paint function,
 * once without keywords and once with all that its text asks for by "#ifdef ".
 */
#include "base/files.h"
#include "engine/render/gl_device.h"
#include "engine/render/material.h"
#include <filesystem>
#include <gtest/gtest.h>

// Every shipped shader compiles, with all of its keywords.
TEST(ShippedShaders, Compile) {
    // Declared before the device, so it also outlives it.
    const OffscreenContext context;
    GlDevice device({16, 16}, GlDevice::Screen::Memory);
    const std::filesystem::path folder = AssetFolder() + "/shaders";
    int shaders = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".glsl") continue;
        const std::string name = std::filesystem::relative(file.path(), folder).replace_extension().string();
        const std::string text = Shader::Find(name)->text;
        if (text.find("vec4 Paint()") == text.npos) continue;   // only included by other shaders
        std::vector<std::string> keywords;
        // A keyword is the rest of the line after the 7 characters of "#ifdef ".
        for (auto at = text.find("#ifdef "); at != text.npos; at = text.find("#ifdef ", at + 1))
            if (std::string word = text.substr(at + 7, text.find('\n', at) - at - 7); word != "VERTEX")
                keywords.push_back(std::move(word));
        EXPECT_TRUE(device.Compiles(name, {})) << name;
        EXPECT_TRUE(device.Compiles(name, keywords)) << name;
        ++shaders;
    }
    // Fails if the folder is nearly empty, where the loop alone would pass.
    EXPECT_GT(shaders, 20);
}
