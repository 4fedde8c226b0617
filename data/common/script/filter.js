// Applies a filter, a file of editing commands, to a document on its way in or out.
// Started with: the filter, the document, the file to write.
var files = WScript.Arguments.Unnamed;
var tool = WScript.CreateObject(WScript.Arguments.Named("PID")).trpTool;

if (tool.trmSed(files(1), files(0), files(2)) !== 0)
    throw new Error(tool.trmGetErrMsg());
