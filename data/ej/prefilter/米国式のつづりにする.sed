# 英国式のつづりを米国式に変えます。
# 一行に一つの命令を書きます。s/前/後/g は、本文の「前」をすべて「後」に変えます。
# このファイルを書き換えたり、別の名前でコピーしたりして、自分のフィルタを作れます。

s/colour/color/g
s/Colour/Color/g
s/favour/favor/g
s/Favour/Favor/g
s/honour/honor/g
s/Honour/Honor/g
s/behaviour/behavior/g
s/Behaviour/Behavior/g
s/neighbour/neighbor/g
s/Neighbour/Neighbor/g
s/centred/centered/g
s/Centred/Centered/g
s/centre/center/g
s/Centre/Center/g
s/theatre/theater/g
s/Theatre/Theater/g
s/catalogue/catalog/g
s/Catalogue/Catalog/g
s/defence/defense/g
s/Defence/Defense/g
s/organisa/organiza/g
s/Organisa/Organiza/g
s/organise/organize/g
s/Organise/Organize/g
s/realisa/realiza/g
s/Realisa/Realiza/g
s/realise/realize/g
s/Realise/Realize/g
s/recognise/recognize/g
s/Recognise/Recognize/g
