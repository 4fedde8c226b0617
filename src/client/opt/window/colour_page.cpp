// The colours of the editor.
#include "client/opt/window/colour_button.h"
#include "client/opt/window/option_pages.h"

using platform::Form;

namespace {

// Ties an editor colour to the id and label of its button. The tables below are shown in their
// order, so moving an entry moves its button.
struct Row
{
    DisplayColour colour;
    int button;
    const char16_t* label;
};

constexpr Row phrases[] = {
    {DisplayColour::F1, 6139, u"レベル1(&1):"},
    {DisplayColour::F2, 6142, u"レベル2(&2):"},
    {DisplayColour::F3, 6146, u"レベル3(&3):"},
    {DisplayColour::F4, 6148, u"レベル4(&4):"},
};
constexpr Row origins[] = {
    {DisplayColour::MemoryMatch, 6150, u"完全一致(&E):"},
    {DisplayColour::Pattern, 6152, u"文型一致(&P):"},
    {DisplayColour::AutoPattern, 6170, u"自動文型一致(&V):"},
    {DisplayColour::PartialPerfect, 6168, u"部分完全一致(&W):"},
    {DisplayColour::PartialPattern, 6172, u"部分文型一致(&Y):"},
    {DisplayColour::Fuzzy, 6154, u"類似文(&N):"},
    {DisplayColour::Machine, 6156, u"機械翻訳(&H):"},
};
constexpr Row others[] = {
    {DisplayColour::NotTranslated, 6160, u"編集文番号(&D):"},
    {DisplayColour::Untranslatable, 6162, u"翻訳しない(&S):"},
    {DisplayColour::Learned, 6164, u"学習辞書(&L):"},
    {DisplayColour::Automatic, 6389, u"自動辞書選択(&A):"},
    {DisplayColour::Html, 6295, u"HTMLタグ(&T):"},
    {DisplayColour::EditorBackground1, 6415, u"背景1(&B):"},
    {DisplayColour::EditorBackground2, 6393, u"背景2(&C):"},
    {DisplayColour::DefinedWord, 6397, u"定義語(&K):"},
};

class CoptColorPage : public RecordPage<CoptColorData>
{
public:
    // The pointer to member tells the base class which of the option records this page edits.
    explicit CoptColorPage(CoptDataMgr& options)
        : RecordPage(867, u"配色"_qs, options, &OptionRecords::colours)
    {}

private:
    // Adds a titled group with one button for each row. The buttons are bound directly to the
    // colours inside `values`, so no copying by hand is needed here. The group is returned so that
    // a caller can add more to it.
    Form& addGroup(Form& form, const QString& title, std::span<const Row> rows)
    {
        Form& group = form.group(title);
        for (const Row& row : rows)
            addColourButton(group, row.button, QString::fromUtf16(row.label), values.colour(row.colour));
        return group;
    }
    // Two columns: phrases and origins one above the other on the left, the other colours on the
    // right.
    void build(Form& form) override
    {
        Form& columns = form.line();
        Form& left = columns.column();
        addGroup(left, u"フレーズの色"_qs, phrases);
        addGroup(left, u"訳文(文番号)の色"_qs, origins);
        // The two ruby colours are fields of their own without a DisplayColour, so they can't
        // stand in the table and are added to the same group afterwards.
        Form& ruby = addGroup(columns.column(), u"その他の色"_qs, others);
        addColourButton(ruby, 6166, u"訳振り 原文(&R):"_qs, values.rubySource);
        addColourButton(ruby, 6398, u"訳振り 訳語(&Z):"_qs, values.ruby);
    }
};

} // namespace

// Callers see only the general page type; the class itself stays local.
OptionPage* makeColourPage(CoptDataMgr& options)
{
    return new CoptColorPage(options);
}
