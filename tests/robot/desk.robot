# A player at a desk uses the mouse wheel to get to the epic managers. In a wide window, the mouse may be beside the list.
start 1627x915 en 3
until MainPanel/Bottom/ShopBtn 20
chapter 3
grow 20
tap MainPanel/Bottom/ManagerBtn
run 1
wheel 100,600 -8
tap ManagerPanel/Root/List/Content/Row2/ContentLygp/Row8
until DetailsPanel 2
key back
run 1
# However far the wheel is turned back, the list stops at its top.
wheel ManagerPanel/Root/List 100
tap ManagerPanel/Root/List/Content/Row1/ContentLygp/Row1
until DetailsPanel 2
clean
