/*
 * Takes user settings out of the registry store into a folder and back, first by calling
 * UpdateUserSetupData directly, then through LoadAll, Term and ExportUserSettings with
 * NetworkMode=1. Both tests save one value, export it, overwrite the store with another and expect
 * the exported one at the next start. Both also damage common/UsrOpt.reg and expect an error from
 * the next import.
 */
#include "client/data/settings/net_mediation.h"

#include "settings_fixture.h"

using Mediation = SettingsTest;

TEST_F(Mediation, SettingsComeBackFromTheHomeFolder)
{
    using enum CnetMediation::Exchange;
    auto settings = start();
    const CnetMediation mediation(settings->registryKey());
    EXPECT_EQ(mediation.UpdateUserSetupData(Export, ""), 0);
    EXPECT_EQ(mediation.UpdateUserSetupData(Import, home), 0); // nothing there yet
    settings->mouseOver = 0;
    settings->SaveOption();
    // In CP932 the second byte of both characters is 0x5C, the backslash, so the text checks
    // escaping along with line end and tab.
    settings->WriteDialogProfileString("Replace", "rstr00", narrow(u"ソ表\r\n\t"));
    EXPECT_EQ(mediation.UpdateUserSetupData(Export, home), 0);

    settings->mouseOver = 1;
    settings->SaveOption();
    settings->WriteDialogProfileString("Replace", "rstr00", "other");
    EXPECT_EQ(mediation.UpdateUserSetupData(Import, home), 0);
    // The import was given only the registry key, so its result is read through newly loaded
    // settings.
    settings = start();
    EXPECT_EQ(settings->mouseOver, 0);
    EXPECT_EQ(settings->GetDialogProfileString("Replace", "rstr00"), narrow(u"ソ表\r\n\t"));

    write(home / "common/UsrOpt.reg", "damaged");
    EXPECT_LT(mediation.UpdateUserSetupData(Import, home), 0);
    EXPECT_LT(mediation.UpdateUserSetupData(Export, "/proc/no/folder"), 0);
}

TEST_F(Mediation, NetworkModeTakesTheSettingsToOtherMachines)
{
    writeDefaults("[Product]\r\nNetworkMode=1\r\n");
    auto settings = start(); // nothing there yet
    settings->mouseOver = 0;
    settings->SaveOption();
    settings->Term();

    // On another machine the store holds something else.
    settings->mouseOver = 1;
    settings->SaveOption();
    settings = start();
    EXPECT_EQ(settings->mouseOver, 0);

    settings->mouseOver = 1;
    settings->SaveOption();
    settings->ExportUserSettings();
    EXPECT_EQ(start()->mouseOver, 1);
    // The exported file still holds 1 and the store 0. With editorLink set, LoadAll keeps the
    // store's 0.
    Edition besideWordProcessor = edition;
    besideWordProcessor.features.editorLink = true;
    settings->mouseOver = 0;
    settings->SaveOption();
    CdataAppParam staying(besideWordProcessor, desktop, installation / "bin");
    EXPECT_TRUE(staying.LoadAll());
    EXPECT_EQ(staying.mouseOver, 0);
    settings->mouseOver = 1;
    settings->SaveOption();

    const Path file = settings->GetUserPath().parent_path().parent_path() / "common/UsrOpt.reg";
    write(file, "damaged");
    CdataAppParam refused(edition, desktop, installation / "bin");
    EXPECT_FALSE(refused.LoadAll());
    EXPECT_EQ(refused.errorText(), u"初期設定情報がセットできませんでした。(-1)");
    // The damaged file stays, but without NetworkMode the start succeeds and takes 1 from the
    // store.
    writeDefaults("");
    EXPECT_EQ(start()->mouseOver, 1);
}
