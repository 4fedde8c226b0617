// Makes pandoc write a document's text and nothing else: its plain form draws tables, list marks and other
// formats with signs, which would become sentences. A row of a table is a line with tabs between its cells;
// numbers of lists stay, as texts refer to them. The paragraphs of a title page, which pandoc takes for
// properties of the document, come first again.
#pragma once

constexpr const char* PandocFilter = R"lua(
local function content(element)
  return element.content
end

local function items(list)
  local blocks, number = pandoc.List(), list.start
  for _, item in ipairs(list.content) do
    local first = item[1]
    if number and first and first.t == 'Para' then
      first.content:insert(1, pandoc.Str(number .. '. '))
    end
    number = number and number + 1
    blocks:extend(item)
  end
  return blocks
end

local function row(cells)
  local line, isEmpty = pandoc.List(), true
  for i, cell in ipairs(cells) do
    if i > 1 then
      line:insert(pandoc.Str('\t'))
    end
    isEmpty = isEmpty and #cell == 0
    line:extend(pandoc.utils.blocks_to_inlines(cell, {pandoc.Space()}))
  end
  return pandoc.Para(isEmpty and {} or line)
end

local function rows(element)
  local simple = pandoc.utils.to_simple_table(element)
  return pandoc.List{pandoc.Para(simple.caption), row(simple.headers)} .. simple.rows:map(row)
end

local function paragraphs(value)
  local kind = pandoc.utils.type(value)
  if kind == 'Inlines' then
    return pandoc.List{pandoc.Para(value)}
  elseif kind == 'Blocks' then
    return pandoc.List(value)
  end
  local all = pandoc.List()
  for _, each in ipairs(kind == 'List' and value or {}) do
    all:extend(paragraphs(each))
  end
  return all
end

local function withTitlePage(document)
  local blocks = pandoc.List()
  for _, name in ipairs{'title', 'subtitle', 'author', 'date', 'abstract'} do
    blocks:extend(paragraphs(document.meta[name]))
  end
  return pandoc.Pandoc(blocks .. document.blocks)
end

return {
  { Pandoc = withTitlePage },
  {
    Emph = content, Strong = content, Strikeout = content, Superscript = content, Subscript = content,
    Image = function(image) return image.caption end,
  },
  { Plain = function(block) return pandoc.Para(block.content) end },
  {
    BulletList = items, OrderedList = items, BlockQuote = content, Table = rows,
    HorizontalRule = function() return {} end,
  },
}
)lua";
