// What the operations of the edit commands work on. An operation runs only when all of it is there.
#pragma once

#include "client/cmd/command_services.h"
#include "client/cmd/command_view.h"
#include "client/data/document_settings/doc_param.h"
#include "client/edit/desk_edit.h"
#include "outside/kelpra/message_ids.h"

struct EditContext
{
    // How the user hears of it.
    static constexpr unsigned StatusError = MessageKind::StatusLine | MessageKind::Error;
    static constexpr unsigned Refusal = MessageKind::StatusLine | MessageKind::Beep | MessageKind::Warning;

    CommandServices& services;
    CommandView& view;
    CqvDeskEdit& pane;

    CMorvaneBase* engine() const { return view.translationWindow().connection(); }
    CdataDocParam* settings() const { return view.translationWindow().documentSettings(); }

    void show(unsigned kind, MessageId id, std::initializer_list<MessageArgument> arguments = {}) const
    {
        CmsgApi::instance().Display(pane.window().messageOwner(), kind, id, arguments);
    }
    // Why the engine's last request failed.
    void showEngineError(unsigned kind) const
    {
        const int code = engine()->GetResultCode();
        if (const auto known = CmsgApi::GetId(code).id)
            show(kind, *known);
        else
            show(kind, MessageId::EngineError, {code});
    }
};

// What the user chooses among is in dictionaries that the engine has open for writing only as long as this
// lives: other programs may change them at any other time.
class WritableDictionaries
{
public:
    explicit WritableDictionaries(const EditContext& context) : context(context) { setUp(false); }
    ~WritableDictionaries() { setUp(true); }
    WritableDictionaries(const WritableDictionaries&) = delete;
    WritableDictionaries& operator=(const WritableDictionaries&) = delete;

private:
    void setUp(bool readOnly) const
    {
        if (CdataDocParam* settings = context.settings())
            (void)settings->SetupDictionaries(context.engine(), readOnly, false);
    }

    const EditContext& context;
};
