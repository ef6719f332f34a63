#pragma once
#include <vector>

struct Array {
    /// Cuts a list into rows of n for a grid; the last row may be shorter.
    template <class T> static std::vector<std::vector<T>> toArray(const std::vector<T>& list, int n)
    {
        std::vector<std::vector<T>> rows;
        for (std::size_t i = 0; n > 0 && i < list.size(); ++i) {
            if (i % std::size_t(n) == 0) rows.emplace_back();
            rows.back().push_back(list[i]);
        }
        return rows;
    }
};
