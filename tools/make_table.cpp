/*
 * Turns a sheet into a binary table and the C++ classes for it. The first two lines become one
 * configuration, which drives both the data and the code, so the two fit together. Each output is
 * written if its folder isn't empty, and errors are thrown up to RunProgram.
 */
#include "base/files.h"
#include "base/program.h"
#include "core/assets/data_table.h"
#include <stdexcept>

namespace {
constexpr const char* usage = R"(make_table --sheet FILE [--data FOLDER] [--code FOLDER]
Turns a spreadsheet into a binary data file and the C++ classes that read it. The sheet is a text file with cells
separated by tabs: first the class's name and its key property, then the columns, such as "ID int", then the rows.
  --data FOLDER   folder for NAME.data (assets/configs/Data)
  --code FOLDER   folder for the classes, as includes name it (core/assets)
)";

void Write(const std::string& file, std::string_view content) {
    if (!WriteFile(file, content)) throw std::runtime_error(file + ": can't write the file");
}

int Run(const std::string& sheet, const std::string& data, const std::string& code) {
    const auto text = ReadFile(sheet);
    if (!text) throw std::runtime_error(sheet + ": can't read the file");
    const std::vector<std::string> lines = SplitNonEmpty(*text, "\r\n");
    // The class and its columns are required. A sheet without rows is allowed and gives a table
    // without entries.
    if (lines.size() < 2) throw std::runtime_error(sheet + " has no columns");
    const DataClassConfig config = DataClassConfig::Parse(lines[0], lines[1]);
    if (!data.empty()) {
        std::vector<DataTypeConvertManager::Row> rows;
        // Rows start at the third line, and their cells stay text until Ser converts them by the
        // configuration.
        for (std::size_t i = 2; i < lines.size(); ++i) rows.push_back(Split(lines[i], "\t"));
        Write(data + "/" + config.className + ".data", DataTypeConvertManager::Ser(config, rows));
    }
    if (!code.empty()) {
        // The folder also goes into the generated code, because the includes name it.
        const GeneratedCode generated = GenerateDataClass(config, code);
        Write(code + "/" + FileNameOf(config.className) + ".h", generated.header);
        Write(code + "/" + FileNameOf(config.className) + ".cpp", generated.source);
    }
    return 0;
}
}   // namespace

int main(int count, char** arguments) {
    std::string sheet, data, code;
    // Run is called through a lambda that refers to the three strings, so it sees what the options
    // have put there.
    return RunProgram(count, arguments, usage, {{"--sheet", sheet}, {"--data", data}, {"--code", code}},
                      [&] { return Run(sheet, data, code); });
}
