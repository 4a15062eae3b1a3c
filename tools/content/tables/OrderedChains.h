// The chains that orders ask for, and what makes them. A sheet names them in place of props, so
// that a new chain stands in every such table as soon as an order asks for it:
//
//   goods 2-6                  levels 2 to 6 of each chain, as far as these props only merge
//   goods 2 of waves 17-32     the same, for what the orders of these waves ask for
//   generators 4               level 4 of each chain of generators that give the goods
//   instruments 1              level 1 of each chain of instruments that cook
//
// Alone in a cell it makes a row for each prop, with these props in all cells that say the same;
// in a list ("goods 2|10;goods 3|5") it makes an entry for each.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace content {

class Compiler;

class OrderedChains {
public:
    // Reads the tables when the first name is looked up.
    explicit OrderedChains(const Compiler& compiler) : compiler(compiler) {}

    // By their series.
    const std::set<int>& Goods();
    const std::set<int>& Generators();
    const std::set<int>& Instruments();
    const std::set<int>& GoodsOfWave(int wave);

    // Nothing for a text that names no chains.
    std::optional<std::vector<int>> Props(std::string_view name);
    // A whole sheet with the props in place of the names.
    std::string WriteOut(std::string_view sheet);

private:
    struct Known {
        std::set<int> goods, generators, instruments;
        std::map<int, std::set<int>> goodsOfWave;
        std::map<int, std::map<int, int>> propOfLevel;  // by series
        std::set<int> onlyMerged;                       // props
    };
    const Known& Read();
    void ReadChains(Known& found) const;
    std::string WriteOutRow(std::string_view row);
    std::string WriteOutList(std::string_view cell);

    const Compiler& compiler;
    std::optional<Known> known;
};

// Stands between the rows that one line of a sheet became.
inline constexpr char RowsOfOneLine = '\x1e';

}  // namespace content
