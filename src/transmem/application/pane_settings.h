// What the pane, its dialogs and the settings sheet keep in the user's settings, section TRANSMEM. Texts are
// in code page 932. CTransMemApp loads and saves the record.
#pragma once

#include "transmem/models/application_options.h"

#include <string>

// The base has the search options TMCASE, TMSPACE, TmRecursivePattern and TMMODE.
struct TmPaneSettings : mavo::TmApplicationOptions
{
    // New entries
    bool usesLogonName = true;            // AUTOUSERNAME; else userName is their creator
    bool usesCurrentTime = true;          // AUTODATE; else registrationTime is their date
    std::string userName;                 // USERNAME
    std::string documentName;             // FILENAME: what the user typed, else the editor's document
    std::string typedDocumentName;        // TYPEDFILENAME: empty while the name follows the document
    std::string comment;                  // TMNOTE
    std::string registrationTime;         // TMREGTIME: "yyyy/mm/dd hh:mm:ss"
    int translationFlag = 0;              // TMTRANFLAG: 0 as the pair says, 1 machine, 2 human
    bool registersOnAdoption = false;     // AUTOREG
    bool hidesRegistrationDialog = false; // REGHIDE

    // Searches and the grid
    bool ignoresCharacterForms = false; // TMALT
    int difference = 2;                 // TMDIFF
    int items = 100;                    // TMITEMS: the most hits
    int rate = 70;                      // TMRATE: the least score, in percent
    bool showsTranslation = true;       // TMDSPTRAN
    bool showsInformation = true;       // TMDSPINFO
    int sortBy = 2;                     // TMDSPSORT: 0 date, 1 creator, 2 document
    std::string sortUserName;           // SORTUSERNAME
    std::string sortDocumentName;       // what the user typed, else documentName
    std::string typedSortDocumentName;  // SORTFILENAME

    int firstPage = 0; // FIRSTPAGE: the page on which the settings sheet opens

    // Carried along unchanged, for programs that share the settings.
    int baseDictionary = 0, replacesOnAdoption = 1, history = 1, looseHighlight = 1;
    int translationCase = 1, translationCommand = 1, politeForm = 1, kana = 1, learning = 1, display = 2;
    std::string wordsFile, importSource, importTarget, exportTarget;
    int importSourceKind = -1, importTargetKind = -1, exportTargetKind = -1;
    int column1 = -1, column2 = -1, column3 = -1, column4 = -1;
};
