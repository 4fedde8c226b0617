// Opens a document or inserts it, its text tidied first: see data/pattern_pre.txt of its direction.
// Started with: the document as the editor has prepared it, the file that the user has chosen. From the menu
// there are none, and the user is asked.
var named = WScript.Arguments.Named, files = WScript.Arguments.Unnamed;
var editor = WScript.CreateObject(named("PID")), tool = editor.trpTool;
var file = files(0), title = files(1), type = named("IF"), kind = named("TK"), encoding = "";
if (!file) {
    title = file = tool.trmOpenFileDialog("", "文章を整えて開く", "テキストファイル|*.txt;*.html;*.htm|すべてのファイル|*.*||");
    if (!file)
        WScript.Quit();
    encoding = tool.trpCharSet; // as the user wants it read; below stands what the file seems to have
    if (tool.trmCheckFile(file) !== 0)
        throw new Error(tool.trmGetErrMsg());
    type = tool.trpFileType;
    kind = tool.trpKind || kind;
}
// In an empty window of its direction, at the caret, or in a window of its own.
var event = kind.toUpperCase() === named("TK") ? named("DT") : "New";
editor.trpKind = kind;
editor.trpDocType = event === "New" ? "new" : "opened";
var doc = editor.trpDoc, plain = tool.trmGetTempName(".txt"), tidy = tool.trmGetTempName(".txt");
// Files of pairs hold more than text.
if (type === "text" || type === "html") {
    var coded = encoding ? tool.trmEncodeDocument(file, plain, encoding) : 0; // 0: it can be read as it is
    if (coded === -1)
        throw new Error(tool.trmGetErrMsg());
    if (coded !== 0)
        file = plain;
    if (tool.trmPreProcess(file, tidy))
        file = tidy;
}
var opened = doc.trmLoad(file, type, event === "Insert" ? 1 : 0);
tool.trmDeleteFile(plain);
tool.trmDeleteFile(tidy);
if (!opened)
    throw new Error("文書を読み込めませんでした。");
if (event !== "Insert")
    doc.trpTitle = title;
