// What is wrong with the access keys of a dialog's pages: letters that belong to two controls, where Alt with
// the letter presses neither, and labels whose letter leads to nothing that the user sees.
#pragma once

#include <QKeySequence>
#include <QLabel>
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
            if (const auto* label = qobject_cast<const QLabel*>(control);
                label && !(label->buddy() && label->buddy()->isVisibleTo(&dialog)))
                found << tabs->tabText(tab) + ": " + text;
            if (const auto [other, isNew] = texts.emplace(key, text); !isNew)
                found << tabs->tabText(tab) + ": " + other->second + ", " + text;
        }
    }
    return found;
}
