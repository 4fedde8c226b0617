#include "client/frames/option_dialogs.h"

#include "client/edit/desk_edit.h"
#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/opt/window/option_sheet.h"
#include "outside/kelpra/kelpra.h"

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
    if (CoptOptionPropertySheet(&frame, options).run() && !options.Apply())
        tellNotSaved(frame);
    if (FrameView* view = frame.GetActiveView())
        view->setFocus();
}

void OptionDialogs::editTranslation()
{
    CqvDeskChildFrame* child = frame.GetActiveChildFrame();
    CdataDocParam* settings = child ? child->documentSettings() : nullptr;
    if (!settings)
        return;
    CdataStyleInfoList& styles = frame.services().settings.styles;
    const std::string before = settings->GetStyleInfoName();
    std::string name = before;
    if (editTranslation(*settings, name, !styles.Find(name, settings->direction, StyleFlag::User))) {
        if (name != before)
            (void)styles.Rename(before, name, settings->direction);
        frame.FillStyleCombo(name, settings->direction);
        frame.SelectStyle(name, false);
    }
    if (FrameView* view = frame.GetActiveView())
        view->setFocus();
}

bool OptionDialogs::editTranslation(CdataDocParam& settings, std::string& styleName, bool isNameFixed)
{
    CoptDataMgr options(frame.services().documentSettings, *this);
    options.Load(CoptInfoData::Translation, settings.window);
    CoptOptionPropertySheet sheet(&frame, options);
    sheet.setStyle(styleName, isNameFixed);
    if (!sheet.run())
        return false;
    styleName = sheet.GetStyleName();
    if (!options.Apply(frame.services().settings.styles.GetStyleFilePath(styleName, settings.direction)))
        tellNotSaved(frame);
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
    for (const CqvDeskChildFrame* child : frame.childFrames()) {
        EditDisplayPort* display = child->documentView() ? child->documentView()->displaySettings() : nullptr;
        if (!display)
            continue;
        settings.ApplyDisplaySettings(*display);
        settings.ApplyEditorSettings(*display);
    }
    frame.setSingleWebPage(settings.web.fixedWindow != 0);
    emit frame.environmentChanged();
}

void OptionDialogs::restartBackups(int)
{
    emit frame.backupIntervalChanged();
}
