// How a print preview was left.
#pragma once

struct PreviewState
{
    int page = 1;
    bool hasTwoPages = false;
    int zoom = 0; // 0: whole pages, up to 2
};
