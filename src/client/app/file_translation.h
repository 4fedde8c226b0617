// Translates files one after another: each is opened into one window, translated there like any document, and
// saved under a name of its own. The user can work in other windows meanwhile. One batch of each direction
// can be at work. A file that fails is told and passed over, and leaves no output behind.
#pragma once

#include "client/app/own_turn.h"
#include "client/file/file_batch.h"
#include "client/file/file_choice.h"
#include "client/file/window/file_batch_window.h"
#include "outside/kelpra/kelpra.h"

#include <QPointer>

#include <array>
#include <memory>

class CqvDeskApp;
class CqvDeskChildFrame;
class CqvDeskDoc;

class FileTranslation : public QObject
{
    Q_OBJECT
public:
    // The document is an empty one. `front` is the window that the user had before him.
    FileTranslation(CqvDeskApp& application, FileBatch batch, CqvDeskDoc& document, CqvDeskChildFrame* front);

    bool isOn() const { return step != Step::Done; }
    void stop();

    // Whether the message is about this batch. Boxes are answered here unless the user wants to see them.
    enum class Hearing { NotMine, Noted, Answered };
    Hearing hear(void* window, const Message& message);

private:
    enum class Step {
        Working, // opens or saves a file, or will do so soon
        Translating,
        Done,
    };

    void nextSoon();
    void next();
    bool open();
    std::optional<FileChoice> choose(const platform::Path& file);
    bool translate();
    void checkStart();
    void translationEnded(const CqvDeskChildFrame* frame, bool wasStopped);
    bool save(const platform::Path& file);
    void endFile(const QString& success);
    void finish();
    void tell(MessageId id, std::initializer_list<MessageArgument> arguments = {});
    bool isSpeaking() const;
    bool isScriptOutput(const Message& message) const;
    void log(const Message& message) const;

    CqvDeskApp& application;
    const FileBatch batch;
    BatchOutputs outputs;
    const QPointer<CqvDeskDoc> document;
    const QPointer<CqvDeskChildFrame> front;
    const QString title; // of the document, before and after
    const platform::Path logFile;
    QPointer<FileBatchWindow> window;

    Step step = Step::Working;
    OwnTurn turn;
    std::size_t current = 0;
    int failures = 0;
    bool isStopped = false;
    // About the current file
    OpenType type = OpenType::None;
    QStringList notes;
    bool hasFailed = false;
    bool isOtherLanguage = false; // than the batch translates from
};

// The batches of both directions, and their messages.
class FileTranslations : private MessagePresenter
{
public:
    explicit FileTranslations(CqvDeskApp& application);
    ~FileTranslations() override;

    void start(int direction); // asks for the files
    bool isOn(int direction) const;

private:
    Answer show(void* window, const Message& message) override;

    CqvDeskApp& application;
    MessagePresenter* const before;
    std::array<std::unique_ptr<FileTranslation>, 2> batches;
};
