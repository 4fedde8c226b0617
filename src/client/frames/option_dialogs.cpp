/*
 * Loads settings into a CoptDataMgr, lets the option sheet edit them and applies them only when
 * the user confirms. Translation settings are stored in the file of a style, or in the document
 * alone when it has no style. Each change of a style then goes through followStyle(), so that
 * documents and application settings that use it by name stay in step. The class also hands itself
 * to CoptDataMgr as its host, which is how changed display and backup settings reach the windows.
 */
#include "client/frames/option_dialogs.h"

#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/kept_settings.h"
#include "client/frames/main_frame.h"
#include "client/opt/window/option_sheet.h"
#include "outside/kelpra/kelpra.h"

#include <QApplication>

#include <algorithm>

namespace {

void tellNotSaved(QWidget& owner)
{
    CmsgApi::instance().Display(&owner, MessageKind::Box | MessageKind::Warning,
                                u"設定を保存できませんでした。エディタを終了するまでは有効です。");
}

} // namespace

void OptionDialogs::editEnvironment()
{
    CoptDataMgr options(frame.services().documentSettings, *this);
    options.Load(CoptInfoData::Environment);
    if (CoptOptionPropertySheet(&frame, options).run()) {
        // A failed save is only reported; the export below and the new values do not depend on it.
        if (!options.Apply())
            tellNotSaved(frame);
        frame.services().settings.ExportUserSettings();
    }
    if (FrameView* view = frame.GetActiveView())
        view->setFocus();
}

bool OptionDialogs::editTranslation(bool atDictionaries, int dictionary)
{
    CqvDeskChildFrame* child = frame.GetActiveChildFrame();
    CdataDocParam* settings = child ? child->documentSettings() : nullptr;
    if (!settings)
        return false;
    const KeptSettings change(*child);
    CdataStyleInfoList& styles = frame.services().settings.styles;
    const std::string before = settings->GetStyleInfoName();
    std::string name = before;
    // The name can be changed only if it is found among the user's own styles for this direction.
    const bool isConfirmed =
        editTranslation(*settings, name, !styles.Find(name, settings->direction, StyleFlag::User),
                        atDictionaries, dictionary);
    if (isConfirmed) {
        // The inner call has already written the settings under the new name, as renameStyle()
        // requires. When the renaming is refused, the old name comes back and is the one selected
        // in the box.
        if (name != before)
            name = renameStyle(before, name, settings->direction);
        frame.FillStyleCombo(name, settings->direction);
        frame.SelectStyle(name, false);
    }
    if (FrameView* view = frame.GetActiveView())
        view->setFocus();
    return isConfirmed;
}

// Matches by direction as well as name, since styles of two directions can share a name. With the
// same name twice, the documents select their style again and so take its new values.
void OptionDialogs::followStyle(const std::string& before, const std::string& name, int direction)
{
    for (CqvDeskChildFrame* child : frame.childFrames()) {
        CdataDocParam* settings = child->documentSettings();
        if (settings && settings->direction == direction && settings->GetStyleInfoName() == before)
            settings->SelectStyle(name, false);
    }
    CdataAppParam& app = frame.services().settings;
    for (auto* chosen : {&app.web.styles, &app.backTranslation.styles}) {
        // The direction serves as the index here, so it must be one for which both lists have an
        // entry.
        if (std::string& style = chosen->at(std::size_t(direction)); style == before)
            style = name;
    }
}

std::string OptionDialogs::renameStyle(const std::string& before, const std::string& name, int direction)
{
    if (!frame.services().settings.styles.Rename(before, name, direction))
        return before;
    followStyle(before, name, direction);
    return name;
}

bool OptionDialogs::deleteStyle(const std::string& name, int direction)
{
    CdataStyleInfoList& styles = frame.services().settings.styles;
    std::error_code error;
    // The file goes first, so that a failure leaves the list and all users of the style untouched.
    // A file that does not exist is no error for remove(), and the style is then still taken off
    // the list.
    std::filesystem::remove(styles.GetStyleFilePath(name, direction), error);
    if (error)
        return false;
    styles.Remove(name, direction);
    followStyle(name, emptyStyleName(), direction);
    return true;
}

bool OptionDialogs::editTranslation(CdataDocParam& settings, std::string& styleName, bool isNameFixed,
                                    bool atDictionaries, int dictionary)
{
    CoptDataMgr options(frame.services().documentSettings, *this);
    options.Load(CoptInfoData::Translation, settings.window);
    options.info.dictionary = std::max(dictionary, 0);   // -1: none was selected
    QWidget* dialog = QApplication::activeModalWidget(); // the list of styles may be open
    CoptOptionPropertySheet sheet(dialog ? dialog : &frame, options);
    sheet.setStyle(styleName, isNameFixed);
    if (atDictionaries)
        sheet.startAtDictionaries();
    if (!sheet.run())
        return false;
    // Written only after confirmation, so a cancelled dialog leaves the caller's name as it was.
    styleName = sheet.GetStyleName();
    // Each document has settings of its own then, unless its window works on one sentence after the other.
    if (styleName == emptyStyleName() && frame.services().settings.edition.features.manySentences) {
        options.ApplyToDocument();
        return true;
    }
    // The path comes from the name chosen in the sheet, which can be new. Other users of that
    // style follow only if the file was written.
    if (!options.Apply(frame.services().settings.styles.GetStyleFilePath(styleName, settings.direction)))
        tellNotSaved(frame);
    else
        followStyle(styleName, styleName, settings.direction);
    return true;
}

EditDisplayPort* OptionDialogs::activeDisplay()
{
    FrameView* view = frame.GetActiveView();
    return view ? view->displaySettings() : nullptr;
}

void OptionDialogs::environmentChanged()
{
    const CdataAppParam& settings = frame.services().settings;
    // The active one last: the memory's pane takes its direction.
    auto children = frame.childFrames();
    // With A active among A, B, C, the order becomes B, C, A. The others keep their order.
    std::ranges::stable_partition(
        children, [active = frame.GetActiveChildFrame()](const auto* child) { return child != active; });
    for (const CqvDeskChildFrame* child : children) {
        EditDisplayPort* display = child->documentView() ? child->documentView()->displaySettings() : nullptr;
        if (!display)
            continue;
        settings.ApplyDisplaySettings(*display);
        settings.ApplyEditorSettings(*display);
    }
    frame.setSingleWebPage(settings.web.fixedWindow != 0);
    emit frame.environmentChanged();
}

// The signal carries no interval, so the argument is not used.
void OptionDialogs::restartBackups(int)
{
    emit frame.backupIntervalChanged();
}
