#include "tests/client/group/player.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/tdic/dictionaries/dictionary_change.h"
#include "client/tool/sharing/file_page.h"
#include "client/tool/sharing/sharing_pages.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/tarnell/shared_file_names.h"
#include "platform/system/network_paths.h"
#include "platform/window/command_ids.h"
#include "platform/window/dialog_items.h"
#include "platform/window/report_list.h"
#include "tests/client/app/editor_fixture.h"

#include <QPushButton>
#include <QTabWidget>

#include <unistd.h>

#include <cstring>
#include <iostream>
#include <random>

using namespace model;
using platform::control;
using platform::Dialog;
using platform::DlgSetItemText;
using platform::Path;
using File = CfileOperationFilePage;

// Every player sits at a computer of his own, and so has an administrator's key of his own.
extern "C" int gethostname(char* name, size_t size) noexcept
{
    const char* host = std::getenv("PLAYER");
    std::strncpy(name, host ? host : "referee", size);
    return 0;
}

std::string firstName(const Path& file)
{
    const std::string name = file.stem();
    return name.substr(0, name.find('('));
}

namespace {

constexpr SharedFileType Dictionary = SharedFileType::DictionaryEJ, Memory = SharedFileType::Memory;

void tell(const std::string& line)
{
    std::cout << line << std::endl;
}

class Player : public EditorTest
{
public:
    Player(std::string name, Path share, unsigned seed)
        : name(std::move(name)), share(std::move(share)), random(seed),
          document(openText("document.txt", "A sentence."))
    {}
    void TestBody() override {}

    void act()
    {
        if (chance(2))
            useDictionary();
        else
            useMemory();
    }

private:
    bool chance(unsigned of) { return random() % of == 0; }
    template <class List> auto oneOf(const List& list) { return list[random() % list.size()]; }
    std::string newFile(char kind)
    {
        return kind + ("-" + name) + "-" + newNumber() + (chance(3) ? OwnFile : "");
    }
    std::string newNumber() { return std::to_string(random()); }
    Path folderOfShare() { return chance(2) ? "a" : "b"; }

    std::vector<Path> masters(SharedFileType type) const
    {
        std::vector<Path> found;
        for (const char* folder : {"a", "b"})
            for (const Path& file :
                 platform::filesWithExtension(share / folder, SharedFileNames::extensions(type).front()))
                found.push_back(Path(ShareName) / folder / file.stem());
        return found;
    }

    // Dictionaries

    void useDictionary()
    {
        const std::vector<DsharedFileInfo> known = manager.ExtractInfoByType(Dictionary);
        const std::vector<Path> all = masters(Dictionary);
        if (all.size() < 3 && chance(2))
            return publishDictionary();
        if (known.empty() || chance(6))
            return all.empty() ? publishDictionary() : joinDictionary(oneOf(all));
        const DsharedFileInfo file = oneOf(known);
        if (const unsigned what = random() % 12; what > 4)
            write(file);
        else
            operate(file, what);
    }

    void publishDictionary()
    {
        const std::string stem = newFile('d'), word = newWord();
        const Path local = folder.path() / stem;
        const auto made = dictionary::DictionaryFile::create(local.native() + ".udc", stem, true);
        if (!made || !made->put({.headword = word, .translation = "x"}))
            return tell("cannot make " + local.native());
        FilePlaces places;
        if (!FileOperations::publish({Dictionary, local}, ShareName / folderOfShare(), stem,
                                     stem.ends_with(OwnFile), places))
            tell("stored " + stem + " " + word);
    }

    void joinDictionary(const Path& network)
    {
        Path copy;
        if (!manager.GetInfoFromNetPath(Dictionary, network) && !manager.Download(Dictionary, network, copy))
            (void)manager.AddInfo({Dictionary, network, copy, "joined"});
    }

    // As the registration of a word; without a message it has worked.
    void write(const DsharedFileInfo& file)
    {
        const std::size_t messages = script.boxes.size();
        const std::string word = newWord();
        bool isWritten = false;
        CMorvaneDataDict entry;
        entry.SetPathName(file.downloadPath);
        {
            DictionaryChange change(document.frame()->documentSettings()->documents, DirectionEJ);
            if (change.take(entry))
                if (const auto opened = dictionary::DictionaryFile::open(
                        file.downloadPath.native() + ".udc", dictionary::DictionaryFile::Access::Write))
                    isWritten = opened->put({.headword = word, .translation = "x"});
        }
        if (isWritten && script.boxes.size() == messages)
            tell("stored " + firstName(file.networkPath) + " " + word);
    }

    void operate(const DsharedFileInfo& file, unsigned what)
    {
        FilePlaces places;
        MoveRemainder remainder;
        std::vector<Path> left;
        const FileOperation work{Dictionary, file.networkPath};
        if (what == 0) {
            (void)FileOperations::move(work, ShareName / folderOfShare(), file.title, places, remainder);
        } else if (what == 1) {
            (void)FileOperations::copy(work, Path(ShareName) / "copies", places);
        } else if (what == 2) {
            (void)manager.RenameDictionary(Dictionary, file.downloadPath, newNumber());
        } else if (what == 3) {
            (void)manager.DownloadAll();
        } else {
            tell("deleting " + firstName(file.networkPath));
            (void)FileOperations::remove(work, left);
        }
    }

    // Memories, as the user works with them: in the list of memories and from the document

    void useMemory()
    {
        const std::vector<Path> all = masters(Memory);
        const auto current = manager.GetInfoFromDownloadPath(Memory, registrationMemory());
        const unsigned what = random() % 16;
        if (all.empty() || (all.size() < 4 && what == 0))
            publishMemory();
        else if (what < 3)
            joinMemory(oneOf(all));
        else if (what < 5)
            chooseMemory();
        else if (what < 8 && current)
            operateOnMemory(firstName(current->networkPath), what - 5);
        else if (current)
            registerPair(firstName(current->networkPath));
        else
            joinMemory(oneOf(all));
    }

    Path registrationMemory() const
    {
        const std::string chosen = application->settings.accessor()->GetString("TRANSMEM", "DBFILE", "");
        return chosen.empty() ? application->settings.GetUserTmPath() / "user" : platform::fromStored(chosen);
    }

    void inList(const std::function<void(Dialog&, platform::ReportList&)>& work)
    {
        constexpr int Sheet = 3013, List = 1044, PageOfMemories = 2;
        script.answerDialog(Sheet, [=](Dialog& sheet) {
            sheet.findChild<QTabWidget*>()->setCurrentIndex(PageOfMemories);
            work(sheet, *control<platform::ReportList>(sheet, List));
            return true;
        });
        run(document, CommandId::MemorySettings);
    }
    static void press(const QWidget& window, int id)
    {
        if (auto* button = control<QPushButton>(window, id); button && button->isEnabled())
            button->click();
    }

    // A memory that is there, or a new one; it gets the new entries.
    void addMemory(const Path& file)
    {
        constexpr int Add = 1045, Remove = 1046, Registration = 1047, NewMemory = 170, Most = 6;
        script.answerFiles({file});
        if (!std::filesystem::exists(file))
            script.answerDialog(NewMemory, [](Dialog&) { return true; });
        inList([=](Dialog& sheet, platform::ReportList& list) {
            const int before = list.model()->rowCount();
            list.setCurrentRow(0);
            press(sheet, Add);
            if (list.model()->rowCount() == before)
                return;
            press(sheet, Registration);
            if (before >= Most) {
                list.setCurrentRow(before);
                press(sheet, Remove);
            }
        });
    }
    void joinMemory(const Path& network) { addMemory(platform::localPath(network).native() + ".ty3"); }

    void inOperation(int page, const std::function<void(Dialog&)>& work)
    {
        constexpr int Operation = 1095, Files = 828, Tabs = 6327, Execute = 6538;
        script.answerDialog(Files, [this, page, work](Dialog& dialog) {
            control<QTabWidget>(dialog, Tabs)->setCurrentIndex(page);
            work(dialog);
            script.answerBox(platform::BoxButton::Yes);
            press(dialog, Execute);
            return dialog.result() == QDialog::Accepted;
        });
        inList([=](Dialog& sheet, platform::ReportList& list) {
            for (int row = 0; row < list.model()->rowCount(); ++row)
                if (list.model()->index(row, 1).data().toString().contains(u"書込み"_qs))
                    list.setCurrentRow(row);
            press(sheet, Operation);
        });
    }

    // Another one of the list gets the new entries.
    void chooseMemory()
    {
        constexpr int Registration = 1047;
        inList([number = random()](Dialog& sheet, platform::ReportList& list) {
            list.setCurrentRow(int(number % unsigned(list.model()->rowCount())));
            press(sheet, Registration);
        });
    }

    void publishMemory()
    {
        const std::string stem = newFile('m');
        addMemory(folder.path() / (stem + ".ty3"));
        const Path target = ShareName / folderOfShare();
        inOperation(1, [=](Dialog& dialog) {
            DlgSetItemText(&dialog, CfileOperationStartSharedPage::FolderBox, folderText(target));
            platform::DlgSetCheck(&dialog, CfileOperationStartSharedPage::AdministratorCheck,
                                  stem.ends_with(OwnFile));
        });
    }

    void operateOnMemory(const std::string& stem, unsigned what)
    {
        static constexpr int kinds[] = {File::MoveRadio, File::CopyRadio, File::DeleteRadio};
        const Path target = what == 1 ? Path(ShareName) / "copies" : ShareName / folderOfShare();
        const QString newName = QString::fromStdString(newNumber());
        inOperation(0, [=](Dialog& dialog) {
            if (kinds[what] == File::DeleteRadio)
                tell("deleting " + stem);
            platform::DlgSetCheck(&dialog, kinds[what], true);
            DlgSetItemText(&dialog, File::FolderBox, folderText(target));
            DlgSetItemText(&dialog, File::NameBox, newName);
        });
    }

    void registerPair(const std::string& stem)
    {
        constexpr int BatchDialog = 797;
        const std::string word = newWord();
        text(document).SetText(atSentence(1), Side::Source, "The " + word + ".", Action::New);
        text(document).SetText(atSentence(1), Side::Target, word, Action::New);
        script.answerDialog(BatchDialog, [](Dialog&) { return true; });
        const std::size_t messages = script.boxes.size();
        run(document, CommandId::RegisterSentencesInBatch);
        if (script.boxes.size() > messages && script.boxes.back().text.contains(u"登録に成功した ： 1 文"_qs))
            tell("stored " + stem + " " + word);
    }

    std::string newWord() { return "zq" + name + newNumber() + "zq"; }

    const std::string name;
    const Path share;
    std::mt19937 random;
    CsharedFileMgr& manager = CsharedFileMgr::GetInstance();
    CqvDeskDoc& document;
};

} // namespace

int play(const std::string& name, const Path& share, unsigned seed)
{
    if (!platform::setNetworkShare(ShareName, share))
        return 1;
    Player player(name, share, seed);
    tell("ready");
    for (std::string line; std::getline(std::cin, line);) {
        player.act();
        QApplication::processEvents();
        tell("done");
    }
    return 0;
}
