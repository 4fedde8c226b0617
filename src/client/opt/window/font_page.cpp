// The fonts of the editor, of the memory's search results and of the translation aids.
#include "client/data/settings/setting_text.h"
#include "client/opt/window/option_pages.h"
#include "common/editor_tables.h"
#include "platform/window/dialog_items.h"
#include "platform/window/fonts.h"
#include "platform/window/size_box.h"
#include "platform/window/stored_text.h"

#include <QFontDatabase>
#include <QPainter>

using platform::Form;

namespace {

// The sample and the check of the size box share these bounds, both ends included. A text of 1
// lies below 2, so the sample keeps its former size.
constexpr int leastSize = 2, mostSize = 72; // points

// A text in the chosen font.
class CoptSamplePreview : public QWidget
{
public:
    // The view is copied into a QString that the widget owns, so the text passed in need not
    // outlive this call.
    explicit CoptSamplePreview(std::u16string_view text)
        : text(QString::fromStdU16String(std::u16string(text)))
    {
        setFixedSize(170, 32);
    }
    void setFace(const QString& face)
    {
        shown.setFamily(face);
        update();
    }
    void setSize(int points)
    {
        // Callers pass what toInt makes of the box's text, which is 0 for an empty or unreadable
        // one. Qt wants point sizes above zero, so such a number leaves the font as it was.
        if (points >= leastSize && points <= mostSize)
            shown.setPointSize(points);
        update();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.fillRect(rect(), Qt::white); // as the editor's paper, also on dark desktops
        painter.setPen(Qt::gray);
        // A one-pixel outline reaches one pixel beyond its rectangle on the right and at the
        // bottom. Taking 1 from both sides keeps the frame within the 170 by 32 pixels.
        painter.drawRect(rect().adjusted(0, 0, -1, -1));
        painter.setPen(Qt::black);
        painter.setFont(shown);
        painter.drawText(rect(), Qt::AlignCenter, text);
    }

private:
    const QString text;
    QFont shown;
};

QStringList facesFor(QFontDatabase::WritingSystem script)
{
    QStringList faces;
    for (const QString& face : QFontDatabase::families(script)) {
        // A name must survive the way into the stored form and back unchanged, or the saved face
        // could not be found again in the list. The "less than" leaves a byte for the closing
        // zero.
        const std::string stored = platform::fromQString(face);
        // Settings hold 31 bytes of a name; "@" marks fonts for upright lines.
        if (!face.startsWith(u'@') && stored.size() < sizeof(platform::FontRecord::face) &&
            platform::toQString(stored) == face)
            faces << face;
    }
    return faces;
}

QList<int> sizesOf(const QString& face)
{
    static const QList<int> scalable = {8, 9, 10, 11, 12, 14, 16, 18, 20, 22, 24, 26, 28, 36, 48, 72};
    // A scalable face takes any size, and for a face that is not installed there is nothing to
    // ask, so both leave this list empty and get the standard sizes. Other faces offer just the
    // sizes they come in.
    const QList<int> own = QFontDatabase::isSmoothlyScalable(face) || !QFontDatabase::hasFamily(face)
                               ? QList<int>()
                               : QFontDatabase::pointSizes(face);
    return own.isEmpty() ? scalable : own;
}

// A font's row: its face and a sample of it.
struct Face
{
    // Points into the page's record and owns nothing; the page must outlive every copy of this row
    // that a lambda holds.
    platform::FontRecord* font;
    QComboBox* names;
    CoptSamplePreview* sample;
};

// Offers the sizes that all these faces have, and keeps the chosen one as well as they allow.
void refillSizes(QComboBox& sizes, const std::vector<Face>& faces)
{
    // At least one face is needed here. The list with the fewest entries wins, and on a tie the
    // earlier face's list stays.
    QList<int> fewest = sizesOf(faces.front().names->currentText());
    for (const Face& face : faces) {
        if (const QList<int> own = sizesOf(face.names->currentText()); own.size() < fewest.size())
            fewest = own;
    }
    // Has to be read before clear() empties the box. The blocker then hides the refill from the
    // connected samples, so callers bring these up to date themselves.
    const int before = sizes.currentText().toInt();
    const QSignalBlocker quiet(sizes);
    sizes.clear();
    int chosen = 0;
    for (const int size : fewest) {
        sizes.addItem(QString::number(size));
        // The last size that is not above the former one wins: 15 among the standard sizes gives
        // 14, while 7 is below them all and leaves index 0, which is 8.
        if (size <= before)
            chosen = sizes.count() - 1;
    }
    sizes.setCurrentIndex(chosen);
}

// Each row ties its widgets to a field of the page's own copy of the record: the first function of
// a tie fills the widgets, the second reads them back. RecordPage::store() then puts the copy into
// the options.
class CoptFontPageEx : public RecordPage<CoptFontDataEx>
{
public:
    explicit CoptFontPageEx(CoptDataMgr& options)
        : RecordPage(868, u"フォント"_qs, options, &OptionRecords::fonts)
    {}

private:
    void build(Form& form) override
    {
        Form& editor = form.group(u"エディタ"_qs);
        const Face japanese = addFace(editor.line(u"和文(&J)："_qs), 6633, 6636, values.japanese);
        const Face european = addFace(editor.line(u"欧文(&U)："_qs), 6634, 6637, values.european, true);
        Form& size = editor.line(u"サイズ(&Z)："_qs);
        // Both editor faces share this one size. Choosing either face refills the list, and
        // storing gives both records the same height.
        addSize(size, 6635, values.editorSize, {japanese, european});
        size.check(6582, u"行詰めする(&G)"_qs, values.condenseLines);

        addFont(form.group(u"翻訳メモリ"_qs).line(u"検索結果(&T)："_qs), {6720, 6721, 6722},
                values.memoryList, values.memoryListSize);

        Form& readings = form.group(u"訳振り"_qs);
        addFont(readings.line(u"原文(&O)："_qs), {6638, 6723, 6642}, values.rubySource,
                values.rubySourceSize);
        addFont(readings.line(u"訳語(&Y)："_qs), {6639, 6724, 6643}, values.ruby, values.rubySize);
        readings.choice(6645, u"配置(&P)："_qs, {u"左寄せ"_qs, u"中央"_qs, u"右寄せ"_qs, u"均等"_qs},
                        values.rubyPosition);

        addFont(form.group(u"逆翻訳"_qs).line(u"フォント(&F)："_qs), {6640, 6725, 6644},
                values.backTranslation, values.backTranslationSize);
    }

    struct Numbers
    {
        int face, sample, size;
    };
    void addFont(Form& line, const Numbers& ids, platform::FontRecord& font, int& size)
    {
        // The face is an argument, so it is built before the size box: it comes first in the line,
        // and its tie is registered before the one that reads its name.
        addSize(line, ids.size, size, {addFace(line, ids.face, ids.sample, font)});
    }

    // The installed faces, and the one in force, which this computer may lack.
    Face addFace(Form& line, int id, int sampleId, platform::FontRecord& font, bool isWestern = false)
    {
        auto* names = line.add(id, {}, new QComboBox);
        names->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        names->setMinimumContentsLength(16);
        names->addItems(facesFor(isWestern ? QFontDatabase::Latin : QFontDatabase::Japanese));
        auto* sample = line.add(sampleId, {},
                                new CoptSamplePreview(isWestern ? EditorTables::westernFontSample
                                                                : EditorTables::japaneseFontSample));
        connect(names, &QComboBox::currentTextChanged, sample, &CoptSamplePreview::setFace);
        line.tie(
            [=, &font] {
                const QString face = platform::toQString(font.face);
                // The box is not editable, so setCurrentText() ignores a name that is not listed.
                // Without this entry, a missing font would be replaced by another one as soon as
                // the page is stored.
                if (names->findText(face) < 0)
                    names->insertItem(0, face);
                names->setCurrentText(face);
                // Called directly because the signal stays silent when the name does not change,
                // as when the stored face is the one that addItems() had already made current.
                sample->setFace(face);
            },
            [=, &font] { setFace(font, platform::fromQString(names->currentText())); });
        return {&font, names, sample};
    }

    void addSize(Form& line, int id, int& size, const std::vector<Face>& faces)
    {
        auto* sizes = line.add(id, {}, new platform::SizeBox);
        const auto showSize = [=] {
            for (const Face& face : faces)
                face.sample->setSize(sizes->currentText().toInt());
        };
        connect(sizes, &QComboBox::currentTextChanged, this, showSize);
        for (const Face& face : faces) {
            // activated comes from the user's choice alone, so filling the page does not refill
            // the sizes a second time. The [=] copies the whole vector, which matters because the
            // caller's list is a temporary.
            connect(face.names, &QComboBox::activated, this, [=] {
                refillSizes(*sizes, faces);
                showSize();
            });
        }
        line.mustHold([=, this] {
            // The check reads into a throwaway number, so a refused size never reaches the record.
            int ignored = 0;
            return platform::DlgGetNumber(*this, id, leastSize, mostSize, ignored);
        });
        line.tie(
            [=, &size] {
                // The refill comes first because it clears the box and picks a size by the old
                // text; the stored size then replaces that pick.
                refillSizes(*sizes, faces);
                sizes->setCurrentText(QString::number(size));
                showSize();
            },
            [=, this, &size] {
                (void)platform::DlgGetNumber(*this, id, leastSize, mostSize, size, false);
                // Only the height is taken from the new font description. The face name in the
                // record has its own tie and must not be overwritten here.
                for (const Face& face : faces)
                    face.font->height = options.documents.app.MakeLogFont({}, size).height;
            });
    }
};

} // namespace

OptionPage* makeFontPage(CoptDataMgr& options)
{
    return new CoptFontPageEx(options);
}
