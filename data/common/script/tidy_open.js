// Opens a document or inserts it, its text tidied first: see data/pattern_pre.txt of its direction.
// Started with: the document as the editor has prepared it, the file that the user has chosen.
var named = WScript.Arguments.Named;
var editor = WScript.CreateObject(named("PID"));
var file = WScript.Arguments.Unnamed(0), type = named("IF"), event = named("DT");

editor.trpKind = named("TK");
editor.trpDocType = event === "New" ? "new" : "opened";
var doc = editor.trpDoc, tool = editor.trpTool;
var tidy = tool.trmGetTempName(".txt");
// Files of pairs hold more than text.
var isText = type !== "out" && type !== "csv" && type !== "tmx";
if (isText && tool.trmPreProcess(file, tidy))
    file = tidy;
var opened = doc.trmLoad(file, type === "html" ? "html" : isText ? "text" : type, event === "Insert" ? 1 : 0);
tool.trmDeleteFile(tidy);
if (!opened)
    throw new Error("文書を読み込めませんでした。");
