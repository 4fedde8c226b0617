// Stands in for a document's window where the back-translation needs one: with a connection to the engine of
// one direction and translation settings of its own. Nobody sees it.
#pragma once

#include "client/data/document_settings/doc_param.h"
#include "client/data/settings/window_registry.h"

#include <QObject>

#include <memory>

class CverifyTranMgr;
struct EditorServices;

class CverifyTranDummyWnd : public QObject, public SettingsWindow, public MorvaneClient
{
    Q_OBJECT
public:
    CverifyTranDummyWnd(const EditorServices&, int direction, CverifyTranMgr& manager);
    ~CverifyTranDummyWnd() override;

    // Null when there is no engine.
    CMorvaneBase* prepare(const std::string& style);
    void setTranslating(bool on);

    int direction() const override { return settings->direction; }
    bool isDocumentFrame() const override { return false; }
    bool isVisible() const override { return false; }
    bool isTranslating() const override;
    void maximize() override {}
    void showProgressBar(bool) override {}
    CMorvaneBase* connection() override { return engine; }
    CdataDocParam* documentSettings() override { return settings.get(); }

    void postEngineCommand(int command) override;

private:
    CMorvaneManage& manage;
    WindowRegistry& registry;
    CverifyTranMgr& manager;
    const std::unique_ptr<CdataDocParam> settings;
    CMorvaneBase* engine = nullptr;
};
