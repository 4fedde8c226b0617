// What the application makes at its start and lends to its windows for their whole life.
#pragma once

class CdataAppParam;
class CMorvaneManage;
class CommandTarget;
class MemoryAccess;
class OpenDocumentSettings;

struct EditorServices
{
    CdataAppParam& settings;
    OpenDocumentSettings& documentSettings;
    CMorvaneManage& engine;
    CommandTarget& application;     // the last target of every command
    MemoryAccess* memory = nullptr; // none: the editor works without the memory module
    bool automated = false;         // started by another program
};
