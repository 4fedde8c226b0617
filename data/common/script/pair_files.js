// Reads a source text and its translation, sentence beside sentence, into a new window.
var named = WScript.Arguments.Named;
var editor = WScript.CreateObject(named("PID"));
var tool = editor.trpTool;
var filter = "テキストファイル|*.txt|すべてのファイル|*.*||";

tool.trpKind = named("TK");
var source = tool.trmOpenFileDialog("", "原文のファイル", filter);
if (source) {
    editor.trpKind = tool.trpKind || named("TK");
    tool.trpKind = "";
    var translation = tool.trmOpenFileDialog("", "訳文のファイル", filter);
    if (translation && !editor.trpDoc.trmLoadPair(source, translation))
        WScript.Echo("対訳を読み込めませんでした。");
}
