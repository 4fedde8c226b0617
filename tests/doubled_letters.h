// The letters that belong to two controls of a dialog's pages: there Alt with the letter presses neither.
#pragma once

#include <QKeySequence>
#include <QTabWidget>

#include <map>

inline QStringList doubledLetters(QWidget& dialog)
{
    QStringList found;
    auto* tabs = dialog.findChild<QTabWidget*>();
    for (int tab = 0; tab < tabs->count(); ++tab) {
        tabs->setCurrentIndex(tab);
        std::map<QString, QString> texts;
        for (const QWidget* control : dialog.findChildren<QWidget*>()) {
            const QString text = control->property("text").toString();
            const QString key = QKeySequence::mnemonic(text).toString();
            if (key.isEmpty() || !control->isVisibleTo(&dialog))
                continue;
            if (const auto [other, isNew] = texts.emplace(key, text); !isNew)
                found << tabs->tabText(tab) + ": " + other->second + ", " + text;
        }
    }
    return found;
}
