// Makes pandoc write a document's text and nothing else: its plain form draws tables with signs, which would
// become sentences. A row of a table is a line with tabs between its cells; the paragraphs of a cell stay
// apart. The documents that pandoc gets here have only paragraphs, tables and notes.
#pragma once

constexpr const char* PandocFilter = R"lua(
local function row(cells)
  local blocks = pandoc.List{pandoc.Para{}}
  for i, cell in ipairs(cells) do
    if i > 1 then
      blocks[#blocks].content:insert(pandoc.Str '\t')
    end
    for j, block in ipairs(cell) do
      if j > 1 then
        blocks:insert(pandoc.Para{})
      end
      blocks[#blocks].content:extend(block.content)
    end
  end
  return blocks
end

local function rows(element)
  local simple = pandoc.utils.to_simple_table(element)
  local blocks = row(simple.headers)
  for _, cells in ipairs(simple.rows) do
    blocks:extend(row(cells))
  end
  return blocks
end

return {
  { Str = function(element) return pandoc.Str((element.text:gsub('\u{FDD0}', '\t'))) end },
  { Plain = function(block) return pandoc.Para(block.content) end },
  { Table = rows },
}
)lua";
