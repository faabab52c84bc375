#include "engine/ui/templates/Library.h"

namespace engine {

constexpr std::string_view Library::BuiltInKinds = R"(
// In the world
object #sprite Sprite
object #model $model Figure modelname=$model
object #effect $model Effect modelname=$model

// Boxes
object #box Rect
box #canvas Canvas
box #group Group
box #col Flow
box #row Flow isrow
box #grid Grid
box #space fill

// What is seen
box #image Image
image #panel skin=panel
box #text Text
text #paragraph wrap align=left vertical=top
text #ink tint=brown outline=none
text #typewriter wrap Typewriter
image #label skin=money Text pad=12,0
box #gauge h=24 Gauge
box #figure $w $h $model w=$w h=$h Figure framewidth=$w frameheight=$h modelname=$model

// What is touched
box #touch Button
image #face least=160,80 skin=button-green Text size=28 pad=12,2,12,8
face #button Button
face #hold HoldButton
image #icon Button
box #blocker Blocker
image #dim bleed solid tint=140f28a6 Blocker
box #slider h=40 Slider
box #switch 88x40 Slider isswitch Button
image #input h=72 skin=input Text tags=0 pad=20,4 InputField
box #scroll clip ScrollArea
box #list clip ListView
box #joystick Joystick

// The frame of popups
box #ribbon $key 360x76
  image sprite=pieces/ribbon-end left=-44 at=0,-6 over
  image sprite=pieces/ribbon-end right=-44 at=0,-6 mirrored over
  image skin=title Text #_txtTitle? key=$key size=36 outlinewidth=3 pad=20,2,20,6

button #close 64x64 skin=button-red
  image solid 34x10 at=0,2 turn=45 tint=261830
  image solid 34x10 at=0,2 turn=-45 tint=261830
  image solid 29x5 at=0,2 turn=45
  image solid 29x5 at=0,2 turn=-45

canvas #popup #_cvs? Group #_cg? $w=656 $h $key $skin=panel $pad=24,64,24,24 $gap=16 $pack
+ $ribbon=1 $close=ClosePopup $outside
  dim click=$outside
  box #_rtRoot?
    panel #Frame w=$w h=$h hug skin=$skin Blocker
      col #Body content pad=$pad gap=$gap pack=$pack
      ribbon if=$ribbon key=$key top=-38 over
      close if=$close click=$close right=-12 top=-16 over
)";

}  // namespace engine
