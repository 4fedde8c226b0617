// Inserts the clipboard's text at the caret of the active document, and translates the document.
var named = WScript.Arguments.Named;
var editor = WScript.CreateObject(named("PID"));
editor.trpKind = named("TK");
editor.trpDocType = "opened";
var doc = editor.trpDoc;
if (!doc) {
    editor.trpDocType = "new";
    doc = editor.trpDoc;
}
if (doc.trmIsEmptyClip()) {
    WScript.Echo("クリップボードに文章がありません。");
} else {
    var tool = editor.trpTool, file = tool.trmGetTempName(".txt");
    if (doc.trmCopyClipToFile(file) && doc.trmLoad(file, "text", 1))
        doc.trmTranslate();
    tool.trmDeleteFile(file);
}
