// Runs one JavaScript file. Beside the language itself a script has only this:
//
//   WScript.Arguments       what the script was started with: (n), length, Named("TK"), Unnamed(n)
//   WScript.CreateObject    an object of the editor by its program id; also new ActiveXObject(…)
//   WScript.Echo, Sleep, Quit, ScriptFullName, ScriptName
//
// Members of the editor's objects that begin with "trm" are methods, all others properties. What the editor
// refuses is an exception with a number and a description.
#pragma once

#include "outside/wscript/editor_access.h"

#include <QJSEngine>

#include <functional>

class ScriptEngine : public QObject
{
    Q_OBJECT
public:
    ScriptEngine(const QString& file, const QStringList& arguments);
    // The exit code: 0 after success. Errors go to the standard error output.
    int run();

    // For the script's objects
    Q_INVOKABLE QJSValue create(const QString& programId);
    Q_INVOKABLE QJSValue use(const QString& operation, const QJSValue& values);
    Q_INVOKABLE void echo(const QString& text);
    Q_INVOKABLE void sleep(int milliseconds);
    Q_INVOKABLE void quit(int code);

private:
    QJSValue answer(const std::function<QCborValue()>& ask);

    const QString file;
    const QStringList arguments;
    QJSEngine engine;
    EditorAccess editor;
};
