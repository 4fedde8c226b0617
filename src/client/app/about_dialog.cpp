#include "client/app/about_dialog.h"

#include "common/edition.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/settings/ini_file.h"
#include "platform/system/system.h"
#include "platform/system/time.h"
#include "platform/text/cp932.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"

#include <QDateTime>
#include <QDialogButtonBox>
#include <QGridLayout>
#include <QLabel>
#include <QLocale>
#include <QPixmap>
#include <QPlainTextEdit>

namespace {

// Day and time of the build in the form year-month-day hour:minute:second.
QString buildTime()
{
    // __DATE__ pads a one-digit day with a second space, which simplified() reduces to one so that
    // the "d" format fits. Its month names are English, hence the C locale.
    const QDateTime time = QLocale::c().toDateTime(QString::fromLatin1(__DATE__ " " __TIME__).simplified(),
                                                   u"MMM d yyyy hh:mm:ss"_qs);
    return time.toString(u"yyyy-MM-dd hh:mm:ss"_qs);
}

QString buildText(const AboutDetails& details)
{
    // Without an active window the direction is -1 and the build label stays empty.
    if (details.direction < 0)
        return {};
    const QString build = u"CW"_qs + buildTime();
    if (details.direction > DirectionJE) // a web page has no engine
        return build;
    return u"ビルド番号(%1)：%2-%3"_qs.arg(details.direction == DirectionEJ ? u"EJ"_qs : u"JE"_qs, build,
                                           platform::toQString(details.engineBuild));
}

QString runText(const AboutDetails& details)
{
    return u"ユーザー名：%1\nホームディレクトリ：%2\n\n起動時間：%3 (%4)"_qs.arg(
        QString::fromStdString(platform::loginName()), QString::fromStdString(details.userFolder.string()),
        platform::FormatSystemTime(platform::localTime(details.startTime)),
        elapsedText(platform::currentTime() - details.startTime));
}

} // namespace

CqvDeskAboutDlg::CqvDeskAboutDlg(QWidget* owner, const Edition& edition, const AboutDetails& details)
    : Dialog(owner, 720, {})
{
    auto* grid = new QGridLayout(this);
    auto* picture = platform::numbered(6658, new QLabel(this));
    const platform::Path programs = details.installation / "bin";
    picture->setPixmap(QPixmap(QString::fromStdString((programs / "About.bmp").string())));
    // Spans rows 0 to 4, beside the four labels and the run text; the buttons follow in row 5.
    grid->addWidget(picture, 0, 0, 5, 1, Qt::AlignTop);

    const platform::IniFile file(programs / "VersionInfo.ini");
    // An edition that shares the folder has its own section for what differs.
    const auto fromFile = [&](const char* key) {
        // The edition's own section wins, then the common one, then an empty text, so a missing
        // key leaves a blank label rather than failing.
        const auto common = file.text("Editor", key);
        return QString::fromStdU16String(
            platform::fromCp932(file.text(edition.programName, key).value_or(common.value_or(""))));
    };
    setWindowTitle(fromFile("Caption"));
    int row = 0;
    for (const auto& [id, text] : {std::pair{6339, fromFile("Title")},
                                   {6411, fromFile("Version")},
                                   {6338, fromFile("Copyright")},
                                   {6029, buildText(details)}})
        grid->addWidget(platform::numbered(id, new QLabel(text, this)), row++, 1);

    auto* run = platform::numbered(6340, new QPlainTextEdit(runText(details), this));
    run->setReadOnly(true);
    run->setMinimumWidth(run->fontMetrics().averageCharWidth() * 76);
    run->setFixedHeight(run->fontMetrics().lineSpacing() * 7);
    grid->addWidget(run, row++, 1);
    grid->addWidget(addButtons({{ok, u"OK"_qs}}), row, 1);
}

QString elapsedText(std::int64_t seconds)
{
    // For 93784 seconds: 93784 / 86400 is 1 day, the remaining 7384 give 2 hours, 93784 % 3600 =
    // 184 gives 3 minutes, and 93784 % 60 gives 4 seconds.
    constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
    const auto twoDigits = [](std::int64_t value) { return u"%1"_qs.arg(value, 2, 10, QChar(u'0')); };
    return u"%1 日%2時間%3分%4秒経過"_qs.arg(seconds / day)
        .arg(twoDigits(seconds % day / hour), twoDigits(seconds % hour / minute),
             twoDigits(seconds % minute));
}
