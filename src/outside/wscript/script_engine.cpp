/*
 * Runs a JavaScript file with the ActiveXObject and WScript that scripts expect from their host.
 * The preparation wraps the number of an object in a Proxy: reading a member sends Get, writing
 * one sends Set, and a member whose name begins with "trm" gives a function that sends Call. These
 * requests pass through use() and answer() to the editor. On the way back, checked() wraps a new
 * object or throws an Error for a failure.
 */
#include "outside/wscript/script_engine.h"

#include "platform/files/file.h"
#include "platform/text/text_form.h"

#include <QCborMap>
#include <QFileInfo>
#include <QThread>

#include <cstdio>
#include <unistd.h>

namespace {

// Makes the objects that the header names. The host itself stays out of the script's reach.
const char* const preparation = R"js((function (host, global, file, name, words) {
    'use strict';
    const plain = value => typeof value === 'boolean' ? Number(value) : value;
    function checked(answer) {
        if (answer.failed) {
            const error = new Error(answer.text);
            error.number = answer.code;
            error.description = answer.text;
            throw error;
        }
        return answer.object ? wrap(answer.object) : answer.value;
    }
    function wrap(number) {
        return new Proxy({}, {
            get: (target, member) => {
                if (typeof member !== 'string' || member === 'toJSON')
                    return undefined;
                if (member === 'toString' || member === 'valueOf')
                    return () => '[object]';
                if (/^trm/i.test(member))
                    return (...values) => checked(host.use('Call', [number, member, ...values.map(plain)]));
                return checked(host.use('Get', [number, member]));
            },
            set: (target, member, value) => {
                checked(host.use('Set', [number, member, plain(value)]));
                return true;
            }
        });
    }
    // A collection that is asked like a function, as scripts of this kind do.
    const collection = (items, find) => {
        const list = key => find(key);
        Object.defineProperty(list, 'length', { value: items.length });
        list.Item = find;
        list.Count = () => items.length;
        list.Exists = key => find(key) !== undefined;
        return list;
    };
    // Switches come first; a file behind them can begin with "/" too.
    const isSwitch = word => /^\/[A-Za-z]+:/.test(word);
    const firstFile = words.findIndex(word => !isSwitch(word));
    const switches = firstFile < 0 ? words : words.slice(0, firstFile);
    const files = firstFile < 0 ? [] : words.slice(firstFile);
    const named = {};
    for (const word of switches)
        named[word.slice(1, word.indexOf(':')).toUpperCase()] = word.slice(word.indexOf(':') + 1);
    const all = collection(words, index => words[index]);
    all.Named = collection(switches, key => named[String(key).toUpperCase()]);
    all.Unnamed = collection(files, index => files[index]);

    const create = id => checked(host.create(String(id)));
    global.ActiveXObject = function (id) { return create(id); };
    global.WScript = Object.freeze({
        Arguments: all,
        ScriptFullName: file,
        ScriptName: name,
        CreateObject: create,
        Echo: (...texts) => host.echo(texts.join(' ')),
        Sleep: time => host.sleep(time),
        Quit: code => host.quit(code || 0)
    });
}))js";

void complain(const QString& text)
{
    std::fprintf(stderr, "%s\n", text.toUtf8().constData());
}

} // namespace

ScriptEngine::ScriptEngine(const QString& file, const QStringList& arguments)
    : file(QFileInfo(file).absoluteFilePath()), arguments(arguments)
{}

// Gives 1 for another suffix, an unreadable file or an error in the script, and 0 otherwise. When
// the script calls Quit, the process ends inside evaluate() and this method does not return.
int ScriptEngine::run()
{
    const QString suffix = QFileInfo(file).suffix().toLower();
    if (suffix != u"js"_qs) {
        complain(u"この種類のスクリプト (.%1) は実行できません。JavaScript (.js) で書いてください。"_qs.arg(
            suffix));
        return 1;
    }
    std::string content;
    if (const std::error_code error = platform::readFile(file.toStdString(), content)) {
        complain(u"%1: %2"_qs.arg(file, QString::fromLocal8Bit(error.message().c_str())));
        return 1;
    }
    // Has to come before newQObject(), which otherwise leaves an object without a parent to the
    // garbage collector, and that would delete it.
    QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership);
    // This only makes the function; the call below runs it. The host goes in as an argument and so
    // gets no global name that a script could use.
    QJSValue prepare = engine.evaluate(preparation);
    QJSValue result = prepare.call({engine.newQObject(this), engine.globalObject(), file,
                                    QFileInfo(file).fileName(), engine.toScriptValue(arguments)});
    // An error in the preparation skips the script and is reported below like one of the script's
    // own. The file name is passed along so that errors can refer to it.
    if (!result.isError())
        result = engine.evaluate(QString::fromStdU16String(platform::TextForm().read(content)), file);
    editor.releaseAll();
    if (!result.isError())
        return 0;
    complain(u"%1 (%2): %3"_qs.arg(QFileInfo(file).fileName())
                 .arg(result.property(u"lineNumber"_qs).toInt())
                 .arg(result.toString()));
    return 1;
}

// A value, {object: number}, or {failed: true, code, text}: exceptions are made in the script.
QJSValue ScriptEngine::answer(const std::function<QCborValue()>& ask)
{
    // In the script, checked() looks at `failed` first, then at `object`, and otherwise takes
    // `value`. A failure with code 462 arrives there as an Error whose number is 462.
    QJSValue result = engine.newObject();
    try {
        const QCborValue value = ask();
        if (value.isMap())
            result.setProperty(u"object"_qs, double(value.toMap().value(u"object"_qs).toInteger()));
        else
            result.setProperty(u"value"_qs, engine.toScriptValue(value.toVariant()));
    } catch (const AutomationFailure& failure) {
        result.setProperty(u"failed"_qs, true);
        result.setProperty(u"code"_qs, failure.code);
        result.setProperty(u"text"_qs, failure.text);
    }
    return result;
}

QJSValue ScriptEngine::create(const QString& programId)
{
    return answer([&] { return editor.create(programId); });
}

QJSValue ScriptEngine::use(const QString& operation, const QJSValue& values)
{
    return answer([&] {
        // The script puts the number of the object first, and the request carries it as a map: [7,
        // "trmX", "a"] becomes [{object: 7}, "trmX", "a"].
        QCborArray all = QCborArray::fromVariantList(values.toVariant().toList());
        all[0] = QCborMap{{u"object"_qs, all.at(0).toInteger()}};
        return editor.use(operation, all);
    });
}

void ScriptEngine::echo(const QString& text)
{
    std::printf("%s\n", text.toUtf8().constData());
    // quit() ends the process with _exit(), which does not flush stdio, so text still in the
    // buffer would be lost.
    std::fflush(stdout);
}

void ScriptEngine::sleep(int milliseconds)
{
    // msleep() takes an unsigned number, which would turn -1 into a very long wait.
    QThread::msleep(std::max(milliseconds, 0));
}

// At once, from within the running script.
void ScriptEngine::quit(int code)
{
    // _exit() runs no destructors and never gets back to run(), so the objects have to be released
    // here.
    editor.releaseAll();
    _exit(code);
}
