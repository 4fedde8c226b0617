// The memory module of the second edition: it reads and writes the sentence of the window that the user
// worked in last, and tags words in it.
#pragma once

#include "client/trm/memory/access_manage.h"

class VorbeMemory : public CtrmAccessManage
{
public:
    // Null as for every edition.
    static std::unique_ptr<VorbeMemory> Load(CdataAppParam& settings);

    bool Create(QWidget& host, QWidget& mainWindow) override; // the main window is a VorbeFrame

    // Their sentence is the caret's.
    void TMSetSentencePair(const Pair&, bool isHuman) override;
    void TMAddSentencePair() override;

    void TMPatternTag() override { ConvertTagInEditor(Tag::Word); }
    void TMPatternNumberTag() override { ConvertTagInEditor(Tag::Number); }
    void TMPatternDetag() override { ConvertTagInEditor(Tag::None); }

private:
    // What only this edition's module exports.
    struct Exports
    {
        decltype(&TMSetCallBackForGetEditorText) setGetEditorText = nullptr;
        decltype(&TMSetCallBackForSetEditorText) setSetEditorText = nullptr;
        decltype(&TMSetCallBackForGetKeywordText) setGetKeywordText = nullptr;
        decltype(&TMSetCallBackForGetCurTextAndSel) setGetCurTextAndSel = nullptr;
        decltype(&TMConvTaggedTextAndSel) addTag = nullptr;
        decltype(&TMConvDetaggedTextAndSel) removeTags = nullptr;
        [[nodiscard]] bool bind(const platform::Module& module, const char*& missing);
    };
    VorbeMemory(CdataAppParam& settings, const MemoryExports& module, const Exports& own)
        : CtrmAccessManage(settings, module), own(own)
    {}

    enum class Tag { Word, Number, None };
    void ConvertTagInEditor(Tag wanted);

    const Exports own;
};
