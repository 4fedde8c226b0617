/*
 * Lets the user check and change a pair of texts with its details before it is registered.
 * AskTmRegistration() gives the dialog a copy and takes it over only after acceptance. The
 * controls are tied to that copy, and accept() goes through the form's checks, form.take(), the
 * date, the texts and the pattern tags, stopping at the first refusal. The segments chosen for the
 * two sides decide through updateSegments() which other controls can be used.
 */
#include "transmem/dialogs/registration_dialog.h"

#include "client/project/models/message_box.h"
#include "platform/window/dialog_items.h"
#include "platform/window/form.h"
#include "platform/window/stored_text.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/dialogs/choice_boxes.h"
#include "transmem/dialogs/tag_edit.h"
#include "transmem/dialogs/text_length.h"
#include "transmem/models/string_resources.h"
#include "transmem/text/pattern_tags.h"

#include <QDialogButtonBox>
#include <QFormLayout>

namespace {

// String resources
constexpr int DateFormWrong = 112, TranslationMissing = 117, SourceMissing = 118, NoSuchDate = 121;

constexpr int Date = 1030, HidesNextTime = 1081;

// The numbers of one side's controls.
struct SideControls
{
    int group, text, segment, position, part;
    int mostBytes;
};
// The source comes first and the translation second, in step with registration.sides. The
// translation may take 2048 bytes, twice as many as the source.
constexpr SideControls sides[] = {{1147, 1019, 1135, 1137, 1136, 1024}, {1148, 1022, 1138, 1140, 1139, 2048}};

template <class Box, class Enum>
Box* addChoice(platform::Form& form, int id, const QString& label, Enum& value)
{
    auto* box = form.add(id, label, new Box);
    // The value is held by reference and written when the form is taken, so it has to outlive the
    // form.
    form.tie([=, &value] { box->SelectValue(value); }, [=, &value] { value = box->GetSelectedValue(); });
    return box;
}

} // namespace

// Writes into the registration it was given even if accept() then refuses, so the caller passes a
// copy.
class CTMDlgAdd : public platform::Dialog
{
public:
    CTMDlgAdd(QWidget* owner, TmRegistration& registration)
        : Dialog(owner, 146, u"登録"_qs), registration(registration), dateText(initialDate(registration)),
          form(*this)
    {
        form.fixedText(1080, u"メモリ:"_qs, platform::toQString(registration.memory));
        for (std::size_t i = 0; i < std::size(sides); ++i)
            addSide(sides[i], registration.sides[i]);
        addInformation();
        form.check(HidesNextTime, u"次回からこの確認画面を表示しない"_qs, registration.hidesNextTime);
        form.add(addButtons({{ok, u"登録"_qs}, {cancel, u"キャンセル"_qs}}));
        form.show();
        // Reads the selections from the combo boxes, so it comes after the form has been shown.
        updateSegments();
        platform::DlgSetFocusItem(this, sides[0].text);
        resize(640, sizeHint().height());
    }

    void accept() override
    try {
        // The checks added with mustHold() look at the controls, so they run before anything is
        // taken from them.
        if (!form.isValid())
            return;
        form.take();
        // These checks read the registration and dateText, which are up to date only after
        // form.take(). The first one that refuses keeps the dialog open, and the later ones do not
        // run.
        if (takeDate() && hasTexts() && isGoodPattern())
            Dialog::accept();
    } catch (const mavo::Exception& failure) {
        mavo::ShowException(failure, this);
    }

private:
    // The text that the user has set for new entries may be no date: the dialog then asks for one.
    static std::string initialDate(const TmRegistration& registration)
    {
        const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
        return settings.usesCurrentTime ? CTransMemApp::ConvertDate(registration.date)
                                        : settings.registrationTime;
    }

    void addSide(const SideControls& ids, TmRegistration::Side& side)
    {
        platform::Form& group =
            form.group(QString::fromStdU16String(mavo::DisplayName(mavo::TmLanguageNames(), side.language)));
        auto* text = group.add(ids.text, {}, new CDlgEdit(this));
        text->setFixedHeight(text->fontMetrics().lineSpacing() * 3 + 12);
        // The number goes to the widget around the text box, which is the group of this side.
        platform::numbered(ids.group, text->parentWidget());
        limit(ids.text, ids.mostBytes);
        form.mustHold([=, this] { return platform::DlgCheckCharacters(*this, ids.text); });
        form.tie([=, &side] { text->setPlainText(platform::toQString(side.text)); },
                 [=, &side] { side.text = platform::fromQString(text->toPlainText()); });

        platform::Form& kinds = group.line();
        auto* segment = addChoice<mavo::TmSegmentComboBox>(kinds, ids.segment, u"文節(&S):"_qs, side.segment);
        addChoice<mavo::TmSegmentPositionComboBox>(kinds, ids.position, u"一致位置(&L):"_qs, side.position);
        auto* part = addChoice<mavo::TmPartOfSpeechComboBox>(kinds, ids.part, u"品詞(&P):"_qs, side.part);
        connect(segment, &QComboBox::currentIndexChanged, this, [=, this] {
            // The parts of speech on offer depend on whether the segment is a clause, so the list
            // is loaded again before the controls are enabled or disabled.
            part->Reload(segment->GetSelectedValue() == mavo::TmSegment::Clause);
            updateSegments();
        });
    }

    void addInformation()
    {
        platform::Form& group = form.group(u"登録情報"_qs);
        group.text(1025, u"作成者(&A):"_qs, registration.creator);
        // The date is edited as text and becomes a time only in takeDate(), so that a wrong one
        // can stay in the box for correction.
        group.text(Date, u"登録日時(&D):"_qs, dateText);
        group.text(1032, u"文書名(&F):"_qs, registration.document);
        platform::Form& kind = group.line(u"翻訳フラグ(&T):"_qs);
        kind.radio(1048, u"機械訳(&M)"_qs, registration.isHuman, false);
        kind.radio(1050, u"人間訳(&H)"_qs, registration.isHuman, true);
        group.text(1027, u"コメント(&C):"_qs, registration.comment);
        limit(1025, 128);
        limit(1032, 128);
        limit(1027, 256);
    }

    void limit(int id, int mostBytes)
    {
        form.mustHold([=, this] { return ValidateTextLength(*this, id, mostBytes); });
    }

    // Only parts of sentences have a position and a part of speech, which somebody has to choose each time.
    void updateSegments()
    {
        bool hasPart = false;
        for (const SideControls& ids : sides) {
            const bool isPart = platform::DlgComboGetCurSel(this, ids.segment) != mavo::TmSegment::Sentence;
            for (const int id : {ids.position, ids.part})
                platform::DlgEnableItem(this, id, isPart);
            // One side is enough: with a sentence as the source and a clause as the translation,
            // only the translation's two boxes are enabled, yet the dialog can't be skipped next
            // time.
            hasPart = hasPart || isPart;
        }
        platform::DlgEnableItem(this, HidesNextTime, !hasPart);
        // A disabled box would keep its tick, and form.take() would still read it. Going back to
        // sentences enables the box but does not bring the tick back.
        if (hasPart)
            platform::DlgSetCheck(this, HidesNextTime, false);
    }

    bool refuse(int id, const std::u16string& text)
    {
        mavo::DisplayMessageBox(text, MessageKind::Warning, this);
        platform::DlgSetFocusItem(this, id);
        // The constant result lets the checks return refuse() directly or put it behind an ||.
        return false;
    }

    bool takeDate()
    {
        // Writes the time straight into the registration, here the caller's copy.
        switch (CTransMemApp::ConvertDate(dateText, &registration.date)) {
        case CTransMemApp::DateResult::WrongForm:
            return refuse(Date, mavo::LoadStringResource(DateFormWrong));
        case CTransMemApp::DateResult::NoSuchDate:
            return refuse(Date, mavo::LoadStringResource(NoSuchDate));
        default:
            return true;
        }
    }

    bool hasTexts()
    {
        // A text of which TrimText() leaves nothing counts as missing.
        const auto isEmpty = [&](std::size_t i) {
            return CTransMemApp::TrimText(registration.sides[i].text).empty();
        };
        if (isEmpty(0))
            return refuse(sides[0].text, mavo::LoadStringResource(SourceMissing));
        // refuse() runs only if the translation is empty, and its false then becomes the result.
        return !isEmpty(1) || refuse(sides[1].text, mavo::LoadStringResource(TranslationMissing));
    }

    bool isGoodPattern()
    {
        // The sides hold CP932 bytes, while the analysis gets both texts converted.
        const auto result = mavo::PatternTagUtil::Analyze(platform::fromCp932(registration.sides[0].text),
                                                          platform::fromCp932(registration.sides[1].text));
        // The order of the enum decides: results before FirstRefusal pass, that one and those
        // after it are refused with their text.
        return result < mavo::TmAnalyzePatternTagResult::FirstRefusal ||
               refuse(sides[0].text, mavo::GetAnalyzePatternTagResultText(result));
    }

    TmRegistration& registration;
    // Declared before the form, whose date box is tied to it: members are made in this order and
    // destroyed in the reverse one, so the text outlives the form.
    std::string dateText;
    platform::Form form;
};

bool AskTmRegistration(QWidget* owner, TmRegistration& registration)
{
    // On cancel the caller's registration is untouched, even if an earlier attempt to accept had
    // already written a new date or text into the copy.
    TmRegistration edited = registration;
    if (!CTMDlgAdd(owner, edited).run())
        return false;
    registration = std::move(edited);
    return true;
}
