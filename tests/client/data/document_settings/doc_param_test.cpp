/*
 * Checks the translation settings of a document: where their values come from, how they are packed
 * into blocks, what the engine is sent and how they are reported. createDefaults() starts from the
 * installation's values, and create() puts the user's saved ones over them. What both directions
 * share (mode, check and specification) is in the common class, while the options need a cast to
 * the class of the direction. The blocks are rows of 32-bit words, which words() builds for
 * comparison.
 */
#include "documents_fixture.h"

#include "client/data/settings/counted_string.h"
#include "places.h"
#include "tests/damage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

class DocParamTest : public DocumentsTest
{
protected:
    std::string words(std::initializer_list<int> values)
    {
        BlockWriter writer;
        // The cast turns -1 into a word with all bits set, which the blocks use as a marker.
        for (const int value : values)
            writer.word(static_cast<std::uint32_t>(value));
        return writer.block();
    }
};

TEST_F(DocParamTest, TheUsersValuesCountBeforeTheInstallations)
{
    // These are the installation's values, and Up turns out to be the option lowerCapitals.
    writeDefaults("[MODE.EJ]\r\nTMSrchNear=1\r\nUp=1\r\nAUX01=first\r\n[SPELL]\r\nSyntaxLevel=2\r\n");
    startProgram();
    {
        FakeWindow window(*documents, DirectionEJ);
        auto& settings = dynamic_cast<CdataDocParamEJ&>(*window.settings);
        EXPECT_EQ(settings.mode.near, 1);
        // No line sets this one. Without a line it is 1 for this direction and 0 for the other, as
        // the last check of the test shows.
        EXPECT_EQ(settings.mode.useMemory, 1);
        EXPECT_EQ(settings.options.lowerCapitals, 1);
        EXPECT_EQ(settings.specification[0][0], "first");
        settings.options.lowerCapitals = 0;
        settings.specification[0][1] = "second";
        // Saves the whole record, including values nobody changed. That is why the level stays 2
        // later although the installation then says 1.
        EXPECT_TRUE(settings.Save());
    }
    writeDefaults("[MODE.EJ]\r\nUp=1\r\nAUX02=other\r\n[SPELL]\r\nSyntaxLevel=1\r\n");
    startProgram();
    const auto settings = documents->create(DirectionEJ, nullptr);
    // The user's 0 and "second" win over Up=1 and AUX02=other in the new defaults.
    EXPECT_EQ(dynamic_cast<CdataDocParamEJ&>(*settings).options.lowerCapitals, 0);
    EXPECT_EQ(settings->specification[0][1], "second");
    EXPECT_EQ(settings->check.level, 2) << "saved with the rest";
    // createDefaults passes over what the user saved and sees the new level.
    EXPECT_EQ(documents->createDefaults(DirectionEJ)->check.level, 1);
    EXPECT_EQ(documents->create(DirectionJE, nullptr)->mode.useMemory, 0);
}

TEST_F(DocParamTest, ShippedStylesLeaveNothingOfTheStyleBefore)
{
    for (const char* sub : {"ej/style", "je/style"})
        std::filesystem::copy(Path(EDITOR_STAGE) / sub, installation / sub,
                              std::filesystem::copy_options::recursive);
    startProgram();
    const std::string standard = narrow(u"標準");
    for (const int direction : {DirectionEJ, DirectionJE}) {
        const auto fresh = documents->createDefaults(direction),
                   settings = documents->create(direction, nullptr);
        // The memory flag is set to the opposite of its default, so a value left over from before
        // would show in the comparison.
        ASSERT_TRUE(settings->SetModeValues(words({-1, 0x1606, !fresh->mode.useMemory})));
        settings->check = {.grammar = 1, .level = 2};
        for (std::vector<std::string>& list : settings->specification)
            std::ranges::fill(list, "own");
        if (auto* english = dynamic_cast<CdataDocParamEJ*>(settings.get())) {
            english->options = {1, 1, 1, 1, 0, 1, 0, 1};
            // Of the eight options set above, nothing but the polite style may remain, which is
            // the one value this style brings.
            settings->SelectStyle(narrow(u"ですます調"), false);
            EXPECT_EQ(english->options, EnglishModeRecord{.politeStyle = 1});
        }
        if (auto* japanese = dynamic_cast<CdataDocParamJE*>(settings.get()))
            japanese->options = {3, 1, 0, 2, 0, 0, 1, 1, 1, "a", "b"};
        // Choosing the standard style must undo everything: after it, the reports, the option
        // block and the wordings equal those of settings never touched.
        settings->SelectStyle(standard, false);
        EXPECT_EQ(settings->GetModeHtml(), fresh->GetModeHtml());
        EXPECT_EQ(settings->GetModeExtValues(), fresh->GetModeExtValues());
        EXPECT_EQ(settings->specification, fresh->specification);
        fresh->check = {.grammar = 1}; // like the settings of a new installation
        EXPECT_EQ(settings->check, fresh->check);
    }
}

TEST_F(DocParamTest, AStyleBringsItsValuesAndLeavesTheRest)
{
    startProgram();
    const auto settings = documents->create(DirectionJE, nullptr);
    settings->mode.pattern = 1;
    // The style names two values. pattern is not among them and must keep the 1 set before.
    write(app->styles.GetStyleFilePath("mine", DirectionJE), "[MODE\\JE]\r\nSyugo=4\r\nETC01=legal\r\n");
    settings->SelectStyle("mine", false);
    EXPECT_EQ(dynamic_cast<CdataDocParamJE&>(*settings).options.noSubject, 4);
    EXPECT_EQ(settings->specification[0][0], "legal");
    EXPECT_EQ(settings->mode.pattern, 1);
    // Choosing a style with false changes this document alone. The next one starts without a style
    // name.
    EXPECT_EQ(documents->create(DirectionJE, nullptr)->GetStyleInfoName(), emptyStyleName());
    // A style name that leads out of the style folder finds no file, and the path comes back
    // empty.
    settings->SelectStyle("../../evil", false);
    EXPECT_TRUE(settings->FindStyleInfo().empty());
}

TEST_F(DocParamTest, ChoosingTheFirstStyleLeavesNothingOfTheDocumentToOthers)
{
    startProgram();
    write(app->styles.GetStyleFilePath("mine", DirectionJE), "[MODE\\JE]\r\nSyugo=4\r\n");
    const auto document = documents->create(DirectionJE, nullptr);
    // Taken before the change, to compare with what the next document gets.
    const std::string usual = document->specification[0][0];
    document->specification[0][0] = "legal";
    // Choosing with true must pass on neither the "legal" typed into this document nor the style's
    // own Syugo=4.
    document->SelectStyle("mine", true);
    const auto next = documents->createDefaults(DirectionJE);
    next->LoadAsNew(emptyStyleName());
    EXPECT_EQ(next->specification[0][0], usual);
    EXPECT_NE(dynamic_cast<CdataDocParamJE&>(*next).options.noSubject, 4);
}

TEST_F(DocParamTest, ModeAndCheckBlocks)
{
    startProgram();
    const auto settings = documents->createDefaults(DirectionEJ);
    EXPECT_EQ(settings->GetModeValues(), words({-1, 0x11, 1}));
    // A block has to begin with -1. One that does not is refused.
    EXPECT_FALSE(settings->SetModeValues(words({0, 0x1402, 0})));
    // The marker alone is accepted, and values the block does not contain stay as they are.
    EXPECT_TRUE(settings->SetModeValues(words({-1})));
    EXPECT_EQ(settings->GetModeValues(), words({-1, 0x11, 1}));
    EXPECT_TRUE(settings->SetModeValues(words({-1, 0x1402, 0})));
    EXPECT_EQ(settings->GetTMSearchFlags(), 0x1402);
    EXPECT_TRUE(settings->CanSearchTM());
    // 0x1402 is 0x1000 + 0x400 + 2. The part for autoPattern is kept as 0x1000, which is 4096, and
    // not turned into 1, so compare such fields with 0 and not with 1.
    EXPECT_EQ(settings->mode.autoPattern, 4096) << "stored as it came";
    settings->mode = {.exact = 0, .machine = 0};
    EXPECT_FALSE(settings->CanSearchTM());

    EXPECT_TRUE(settings->SetSpellValues(words({-1, 1, 5})));
    EXPECT_EQ(settings->GetSpellValues(), words({-1, 1, 5}));
    // The level goes on to the port once a spelling check is available, here with the 5 from the
    // block.
    app->spellCheckAvailable = true;
    settings->ApplyGrammarLevel();
    EXPECT_EQ(port.grammarLevel, 5);
}

TEST_F(DocParamTest, OptionBlocksOfBothDirections)
{
    startProgram();
    const auto english = documents->createDefaults(DirectionEJ),
               japanese = documents->createDefaults(DirectionJE);
    auto& ej = dynamic_cast<CdataDocParamEJ&>(*english);
    ej.dictionaries.UseLearnDic = 1;
    // Thirteen words, closed by -1. The seventh is the search flags, and 17 is the 0x11 of the
    // mode block.
    EXPECT_EQ(ej.GetModeExtValues(), words({0, 0, 0, 0, 1, 1, 17, 1, 0, 1, 0, 1, -1}));
    // A shorter block is accepted if it ends in -1. The first word sets lowerCapitals and the
    // fourth politeStyle; the 2 in seventh place switches on near and leaves exact and machine at
    // 0.
    EXPECT_TRUE(ej.SetModeExtValues(words({1, 0, 0, 1, 0, 0, 2, 0, -1})));
    EXPECT_EQ(ej.options, (EnglishModeRecord{.lowerCapitals = 1, .politeStyle = 1, .middleDot = 0}));
    EXPECT_EQ(ej.mode, (TranslationModeRecord{.exact = 0, .near = 2, .machine = 0, .useMemory = 1}));
    // Fourteen zero words, with no closing -1 among them.
    EXPECT_FALSE(ej.SetModeExtValues(std::string(14 * 4, '\0')));

    auto& je = dynamic_cast<CdataDocParamJE&>(*japanese);
    // In code page 932 the second byte of 表 is 0x5C, the same as a backslash, so the text must be
    // handled as counted bytes.
    je.options = {
        .noSubject = 5, .verbForm = 2, .subjectIndex = 0, .fewerArticles = 1, .ownSubject = narrow(u"表")};
    const JapaneseModeRecord saved = je.options;
    const std::string block = je.GetModeExtValues();
    // 17 words, or 68 bytes. A short string takes two of them: its length and its text padded to
    // four bytes, as for 表 with 2 bytes and an end byte.
    EXPECT_THAT(block, SizeIs(4 * (8 + 2 + 2 + 2 + 3)));
    je.options = {};
    EXPECT_TRUE(je.SetModeExtValues(block));
    EXPECT_EQ(je.options, saved);
    EXPECT_TRUE(je.SetModeExtValues(block.substr(0, block.size() - 4)))
        << "written before there were articles";
    std::string withoutExtraWords = block;
    // Five words from the end is byte 68 - 20 = 48, so words 13 and 14 of the 17 go.
    withoutExtraWords.erase(block.size() - 5 * 4, 2 * 4);
    EXPECT_TRUE(je.SetModeExtValues(withoutExtraWords));
    // Stops before the cut at size - 4, which was accepted above. Every shorter piece must be
    // refused without changing an option, which the last check confirms.
    for (std::size_t cut = 0; cut < block.size() - 4; ++cut)
        EXPECT_FALSE(je.SetModeExtValues(block.substr(0, cut))) << cut;
    EXPECT_EQ(je.options, saved);
}

TEST_F(DocParamTest, WordingsGoToTheEngineByHeadword)
{
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    window.settings->specification[5][1] = narrow(u"半角文字を全角文字に変換する");
    window.settings->SaveMode();
    // Loading replaces one wording by another for the same choice, so a file with the longer text
    // still selects the right entry.
    window.settings->LoadMode();
    EXPECT_EQ(window.settings->specification[5][1], narrow(u"半角文字を全角に変換する"));

    ASSERT_TRUE(window.settings->ApplyModeToEngine(&window.engine));
    // One request for each headword: the six groups have 9, 2, 5, 5, 2 and 6 of them, 29 in all.
    // The attributes follow as the last request.
    EXPECT_EQ(window.engine.count(EngineRequest::Specification), 9 + 2 + 5 + 5 + 2 + 6);
    // The nine requests of the first group have the places 0 to 8, so this is the first of the
    // second group. Three tabs separate its four wordings, all sent together under "and".
    const CMorvaneParam::TranSpec conjunction = window.engine.seen[9].parameter.GetAttributeModeTranSpec();
    EXPECT_EQ(conjunction.headword, "and");
    EXPECT_EQ(std::ranges::count(conjunction.notes, '\t'), 3);
    EXPECT_EQ(std::ranges::count(conjunction.values, '\t'), 3);
    EXPECT_EQ(window.engine.seen.back().request, EngineRequest::Attributes);

    // If the engine ends at a specification, the whole transfer counts as failed, as it does when
    // there is no engine.
    window.engine.prepare(EngineRequest::Specification, EngineResult::ServerEnded);
    EXPECT_FALSE(window.settings->ApplyModeToEngine(&window.engine));
    EXPECT_FALSE(window.settings->ApplyModeToEngine(nullptr));
}

TEST_F(DocParamTest, SubjectsAndObjectsForTheEngine)
{
    startProgram();
    FakeWindow window(*documents, DirectionJE);
    auto& options = dynamic_cast<CdataDocParamJE&>(*window.settings).options;
    // Applies the settings and takes the last request, which is the one with the attributes.
    const auto sent = [&] {
        EXPECT_TRUE(window.settings->ApplyModeToEngine(&window.engine));
        return window.engine.seen.back().parameter.GetAttributeModeJE();
    };
    options.objectIndex = 0;
    options.ownSubject = "Mr. A, Jr.";
    // The user's own subject comes first. Tabs separate the entries, so the comma in it does no
    // harm.
    EXPECT_EQ(sent().subjects, "Mr. A, Jr.\tI\tyou\tit\the\tshe\twe\tthey");
    EXPECT_EQ(sent().objects, "[O]\tit\tyou\tthem\tus\tme\thim\ther\tthat");
    options.supplyObject = 0;
    // Without a supplied object the first entry is empty, but its tab remains, so the others keep
    // their places.
    EXPECT_EQ(sent().objects, "\tit\tyou\tthem\tus\tme\thim\ther\tthat");
}

// Styles and documents from colleagues, see tests/damage.h.
TEST_F(DocParamTest, DamagedStylesAndBlocksAreStillSettings)
{
    const Path styles = Path(EDITOR_STAGE);
    const std::array samples = {read(styles / "ej/style" / (platform::toUtf8(u"標準") + ".ini")),
                                read(styles / "je/style" / (platform::toUtf8(u"標準") + ".ini"))};
    startProgram();
    // Pieces that upset a reader of such files: separators, a section without a direction, a
    // negative number, one that does not fit 32 bits, and the first half of a two-byte character.
    constexpr std::string_view pieces[] = {"=", "\r\n", "[MODE]", "-1", "99999999999", "\x81", "\t", ","};
    for (Damage damage(100); damage.goesOn();) {
        for (const int direction : {DirectionEJ, DirectionJE}) {
            FakeWindow window(*documents, direction);
            const Path style = installation / (direction == DirectionEJ ? "ej" : "je") / "style/damaged.ini";
            std::filesystem::remove(style);
            // The direction serves as the index, so samples has to list the styles in the order of
            // the direction values.
            write(style, damage.damaged(samples[std::size_t(direction)], pieces));
            app->styles.AddFromFileName("damaged.ini", direction, StyleFlag::System);
            // The damaged style goes in first and damaged blocks follow on top of it. Whether a
            // block is accepted does not matter, so the results are ignored. What counts is that
            // the settings can still be reported and sent to the engine.
            window.settings->SelectStyle("damaged", false);
            (void)window.settings->SetModeValues(damage.damaged(window.settings->GetModeValues(), pieces));
            (void)window.settings->SetModeExtValues(
                damage.damaged(window.settings->GetModeExtValues(), pieces));
            (void)window.settings->SetSpellValues(damage.damaged(window.settings->GetSpellValues(), pieces));
            EXPECT_FALSE(window.settings->GetModeHtml().empty());
            (void)window.settings->GetTranSpecHtml();
            EXPECT_TRUE(window.settings->ApplyModeToEngine(&window.engine));
        }
    }
}

TEST_F(DocParamTest, BelongToTheirWindowOrToTheActiveOne)
{
    startProgram();
    EXPECT_EQ(app->GetDocParam(), nullptr);
    const FakeWindow first(*documents, DirectionEJ), second(*documents, DirectionJE);
    // The window opened last is the active one, and it answers when none is named.
    EXPECT_EQ(app->GetDocParam(), second.settings.get());
    EXPECT_EQ(app->GetDocParam(&first), first.settings.get());
    // A window that was never registered with the program has no settings, even though others are
    // open. The temporary lives until the call is over.
    EXPECT_EQ(app->GetDocParam(std::make_unique<FakeSettingsWindow>(DirectionEJ).get()), nullptr);
}

TEST_F(DocParamTest, Reports)
{
    startProgram();
    const auto english = documents->createDefaults(DirectionEJ),
               japanese = documents->createDefaults(DirectionJE);
    english->dictionaries.learningPath = "/home/学習";
    // Name and path hold characters that mean something in HTML. The text report shows them
    // unchanged and the page must escape them. Both add .udc to the path.
    use(*english, {entry("/d/<a>", DictionaryKind::UserReadOnly, "A&B")});
    EXPECT_EQ(platform::toUtf8(english->GetDictText()),
              "<辞書>\r\n　使用中の辞書一覧\r\n"
              "　　A&B [ユーザー(読込)] /d/<a>.udc\r\n"
              "　　基本語辞書 [基本語] \r\n"
              "<学習辞書>\r\n　学習辞書を使用する (+) 　学習する\r\n"
              "　学習辞書 = /home/学習.ldc");
    const std::string page = platform::toUtf8(english->GetDictHtml());
    EXPECT_THAT(page, HasSubstr("<tr>\n<td width=120>\nA&amp;B [ユーザー(読込)]\n</td>\n"
                                "<td colspan=2>\n/d/&lt;a&gt;.udc\n</td>\n</tr>\n"));
    // The basic dictionary has no path, so the page shows a dash line where the text report leaves
    // the place empty.
    EXPECT_THAT(page, HasSubstr("<td align=center colspan=2>\n---\n</td>\n"));

    EXPECT_EQ(
        platform::toUtf8(japanese->GetModeText()),
        "<主語がないとき>\r\n　主語を補う -> \"I\"\r\n"
        "<目的語がないとき>\r\n　目的語を補う (+)  -> \"it\"\r\n"
        "<NOTの表記>\r\n　\"is not/cannot\"\r\n<～しているの訳>\r\n　現在形で訳す\r\n"
        "<未知語>\r\n　原文のまま\r\n<冠詞推定>\r\n　自動\r\n<数の訳>\r\n　自動\r\n"
        "<訳文生成方法>\r\n　完全一致検索 (+)\r\n　類似文検索 (-)\r\n　文型一致検索 (-)\r\n"
        "　自動文型一致検索 (-)\r\n　部分完全一致検索 (-)\r\n　部分文型一致検索 (-)\r\n　機械翻訳 (+)\r\n"
        "<オプション翻訳>\r\n　翻訳メモリを訳に反映させる (-)\r\n");
    EXPECT_THAT(platform::toUtf8(english->GetModeText()),
                HasSubstr("　[助動詞]\r\n　　\"can\" = \"&lt;&lt; 辞書の訳 &gt;&gt;\"\r\n"));
    EXPECT_THAT(
        platform::toUtf8(english->GetTranSpecHtml()),
        HasSubstr(
            "<tr>\n<td rowspan=4>\nand\n</td>\n<td>\n文接続\n</td>\n<td>\n<< 辞書の訳 >>\n</td>\n</tr>\n"
            "<tr>\n<td>\n動詞・形容詞接続\n</td>\n"));
    EXPECT_EQ(platform::toUtf8(japanese->GetSpellText()), "<チェック項目>\r\n　スペルのみチェック\r\n");
    // The level is reported once grammar is checked too. Before, the report had a single line
    // about spelling.
    japanese->check.grammar = 1;
    EXPECT_THAT(platform::toUtf8(japanese->GetSpellText()), HasSubstr("\r\n<文法チェックのレベル>\r\n　"));
    EXPECT_THAT(platform::toUtf8(japanese->GetSpellHtml()), HasSubstr("カジュアル"));
    // Tables inside tables: every tag is closed.
    for (const std::u16string& html :
         {english->GetModeHtml(), japanese->GetModeHtml(), english->GetTranSpecHtml()})
        for (const char* tag : {"table", "tr", "td"}) {
            const std::string text = platform::toUtf8(html);
            int open = 0;
            // Adds 1 where the name follows "<", takes 1 away where it follows "/", and ignores it
            // elsewhere. In "<td>x</td>" td is found at 1 and at 7, which gives 1 - 1 = 0. The
            // character before a match is read, so the page must not begin with a tag name itself.
            for (std::size_t at = 0; (at = text.find(tag, at)) != std::string::npos; ++at)
                open += text[at - 1] == '<' ? 1 : text[at - 1] == '/' ? -1 : 0;
            EXPECT_EQ(open, 0) << tag;
        }
}

} // namespace
