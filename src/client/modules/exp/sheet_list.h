// The order of the sheets of a workbook, without windows.
#pragma once

enum class SheetKind : int { English = 0, Japanese = 1, WebPage = 2 };
