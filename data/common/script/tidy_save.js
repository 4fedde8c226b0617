// Saves the active document, its text tidied: see data/pattern_post.txt of its direction.
// Started with: the file to write.
var named = WScript.Arguments.Named;
var editor = WScript.CreateObject(named("PID"));
var file = WScript.Arguments.Unnamed(0), type = named("OF");

editor.trpKind = named("TK");
editor.trpDocType = "opened";
var doc = editor.trpDoc, tool = editor.trpTool;
if (type === "tra" || type === "org" || type === "html") {
    var written = tool.trmGetTempName(".txt");
    var saved = doc.trmSave(written, type) && tool.trmPostProcess(written, file);
    tool.trmDeleteFile(written);
} else {
    saved = doc.trmSave(file, type);
}
if (!saved)
    throw new Error("保存できませんでした。");
