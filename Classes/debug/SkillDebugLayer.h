#pragma once

#include <string>
#include <vector>

#include "components/DLayerModal.h"
#include "components/DTableView.h"
#include "components/gui/DEditBox.h"
#include "core/Array.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"

/// Shows developers the names of all skills in a bitmap font, to find missing characters. Nothing in the game
/// opens it.
class SkillDebugLayer : public DLayerModal, public DEditBoxDelegate {
public:
    /// Offers the fonts.
    class FontsLayer : public eng::Node, public eng::TableViewDataSource, public eng::TableViewDelegate {
    public:
        bool init() override;

        const std::string& getCurrentFont() const { return m_currentFont; }
        void setCurrentFont(std::string_view file) { m_currentFont = file; }
        /// The files of the fonts.
        void setFileList(std::vector<std::string> files) { m_files = std::move(files); }
        /// The names under which they are offered, in the same order.
        void setFontNames(std::vector<std::string> names);

        unsigned numberOfCellsInTableView(eng::TableView*) override { return unsigned(m_names.size()); }
        eng::Size cellSizeForTable(eng::TableView*) override { return {640, 30}; }
        eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;
        void tableCellTouched(eng::TableView* table, eng::TableCell* cell) override;

    private:
        std::string m_currentFont;
        std::vector<std::string> m_files, m_names;
        eng::Ref<DTableView> m_table;
    };

    class SkillNameCell : public eng::TableCell {
    public:
        bool init() override;
        void setSkillName(unsigned id, std::string_view name, std::string_view font);

    private:
        eng::Ref<eng::Label> m_label;
        eng::Ref<eng::BitmapLabel> m_bitmapLabel;
    };

    /// Shows the skills once there is a font.
    class SkillNameLayer : public eng::Node, public eng::TableViewDataSource, public eng::TableViewDelegate {
    public:
        bool init() override;
        void setFontName(std::string_view file);

        unsigned numberOfCellsInTableView(eng::TableView*) override;
        eng::Size cellSizeForTable(eng::TableView*) override { return {640, 50}; }
        eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;

    private:
        eng::Ref<DTableView> m_table;
        eng::Ref<eng::Array> m_skills;
        std::string m_fontName;
    };

    bool init() override;

    FontsLayer* getFontsLayer() const { return m_fonts; }
    void closeCallBack();
    void showSkillName();
    /// Logs the characters that were typed, with their codes.
    void editBoxReturn(eng::EditBox* box) override;

private:
    std::string m_fontName;
    eng::Ref<FontsLayer> m_fonts;
    eng::Ref<SkillNameLayer> m_skillNames;
};
