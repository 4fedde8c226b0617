// Why a page could not be shown, in words.
#pragma once

#include <QString>

class QWebEngineLoadingInfo;

// Empty when the page is there, and when the user himself has stopped it.
QString loadFailure(const QWebEngineLoadingInfo& info);
