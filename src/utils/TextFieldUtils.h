// Outlines of texts, and texts written from top to bottom. `Label` is a stage::Text or a stage::Label.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/base/GameSystem.h"
#include "stage/draw/text_style.h"

struct TextFieldUtils {
    template <class Label> static void setTextRarityOutline(Label& label, int rarity, const std::optional<std::string>& text = {}, double width = 2)
    {
        customTextRarityOutline(label, text, rarityOutline(rarity), GameSystem::isAndroid() ? width : 1);
    }

    /// By the chance of a raid target.
    template <class Label>
    static void setSnatchTextRarityOutline(Label& label, int rate, const std::optional<std::string>& text = {}, double width = 2)
    {
        customTextRarityOutline(label, text, snatchOutline(rate), GameSystem::isAndroid() ? width : 1);
    }

    template <class Label>
    static void customTextRarityOutline(Label& label, const std::optional<std::string>& text = {}, stage::Color color = {0, 0, 0}, double width = 2)
    {
        if (text) label.setText(*text);
        stage::TextStyle style = label.style();
        style.edge = color, style.edgeWidth = width, style.edgeAlpha = 255;
        label.setStyle(style);
    }

    /// Bright letters bring a dark contour with them, dark ones a light one: it melts into the ground that suits them, and helps on the other.
    static stage::TextStyle inColor(stage::Color color, stage::TextStyle style = {});
    template <class Label> static void setColor(Label& label, stage::Color color) { label.setStyle(inColor(color, label.style())); }

    static stage::Color rarityOutline(int rarity);
    static stage::Color snatchOutline(int rate);

    /// One character a line.
    static std::string getErectionString(std::string_view text);
};
