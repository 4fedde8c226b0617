// The limits of texts that go into a memory.
#pragma once

class QWidget;

// Of a text box, in bytes of code page 932. False: the user has been told, and is back at the box.
[[nodiscard]] bool ValidateTextLength(QWidget& window, int id, int mostBytes);
