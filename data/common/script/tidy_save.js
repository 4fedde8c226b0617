// Saves the active document, its text tidied: see data/pattern_post.txt of its direction.
// Started with: the file to write. From the menu there is none, and the user is asked.
var named = WScript.Arguments.Named;
var editor = WScript.CreateObject(named("PID")), tool = editor.trpTool;
var file = WScript.Arguments.Unnamed(0), encoding = "", type = named("OF") || "tra";

editor.trpKind = named("TK");
editor.trpDocType = "opened";
var doc = editor.trpDoc;
if (!doc)
    throw new Error("文書が開かれていません。");
if (!file) {
    file = tool.trmSaveFileDialog("訳文.txt", "訳文を整えて保存", "テキストファイル|*.txt||");
    encoding = tool.trpCharSet;
}
if (!file)
    WScript.Quit();
var saved;
if (type === "tra" || type === "org" || type === "html") {
    var written = tool.trmGetTempName(".txt");
    saved = doc.trmSave(written, type) && tool.trmPostProcess(written, written);
    // 0: Shift_JIS, as it is. Below -1: some characters are lost.
    var coded = saved && encoding ? tool.trmEncodeDocument(written, file, encoding, 0) : 0;
    if (coded < 0)
        WScript.Echo(tool.trmGetErrMsg());
    saved = saved && (coded === 0 ? tool.trmPostProcess(written, file) : coded !== -1);
    tool.trmDeleteFile(written);
} else {
    saved = doc.trmSave(file, type);
}
if (!saved)
    throw new Error("保存できませんでした。");
