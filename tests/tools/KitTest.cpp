/*
 * Expands short XML sources with a small kit of pieces, arranges the result and compares it with
 * the expected XML, positions or complaint. The pieces are chosen so that each shows a few rules:
 * defaults, required values, nested names, passed-on children and attributes.
 */
#include "Kit.h"

#include <gmock/gmock.h>

#include "Arrangement.h"
#include "Mistakes.h"
#include "core/Log.h"

using testing::HasSubstr;

namespace {

// A "?" marks a value that must be given. In "{{size}Width}" the inner name is replaced first, so
// "big" leads to bigWidth and 90. Attributes that a piece does not name go to its outermost
// element, or to the one marked with "rest".
constexpr const char* kKit = R"(<kit>
    <constants pen="white" bigWidth="90"/>
    <Text color="{pen}"><Label color="{color}"/></Text>
    <Paper w="?" title=""><Node size="{w},{w/2}"><Text if="{title}" string="{title}"/><children pen="black"/></Node></Paper>
    <Knob size="big" name=""><Menu size="{{size}Width}"><Item name="{name}" rest="here"/></Menu></Knob>
    <Loop><Loop/></Loop>
</kit>)";

/// The source written out and arranged, or the mistake that was logged.
std::string written(std::string_view source) {
    // Only the latest line is kept, so of several mistakes a test sees the last one.
    std::string logged;
    eng::setLogSink([&](eng::LogLevel, std::string_view, std::string_view line) { logged = line; });
    Mistakes mistakes("a.xml");
    Kit kit;
    kit.add(Element::parse(kKit, mistakes), mistakes);
    std::set<std::string> asked;
    Element root = kit.expand(Element::parse(source, mistakes), asked, mistakes);
    arrange(root, mistakes);
    eng::setLogSink(nullptr);
    std::string xml = root.toXml();
    std::ranges::replace(xml, '"', '\'');
    return mistakes.any() ? logged : xml;
}

/// The positions in it, from the first to the last.
std::string places(std::string_view source) {
    std::string xml = written(source), result;
    for (size_t at = 0; (at = xml.find("position='", at)) != xml.npos;) {
        // Skips the ten characters of the search text, up to the value itself.
        at += 10;
        result += xml.substr(at, xml.find('\'', at) - at) + ' ';
    }
    return result;
}

}  // namespace

TEST(Kit, WritesOutPieces) {
    // The paper's title is written in white, but its passed-in child in black, as "children" sets
    // another pen. In "each", n is the value, i its index from 0 and a the text behind the colon:
    // 7 at index 2 gives (7 - 1) * -2 + 2 = -10, and "x_y" becomes "x y".
    const std::pair<const char*, const char*> cases[] = {
        {"<Text string='a &amp; b'/>", "<Label color='white' string='a &#38; b'></Label>"},
        {"<Paper w='30' title='T' tag='2'><Text/></Paper>",
         "<Node size='30,15' tag='2'><Label color='white' string='T'></Label><Label "
         "color='black'></Label></Node>"},
        {"<Knob tag='3'/>", "<Menu size='90'><Item tag='3'></Item></Menu>"},
        {"<A><B each='2..3 7:x_y' v='{(n-1)*-2+i}{a}'/></A>",
         "<A><B v='-2'></B><B v='-3'></B><B v='-10x y'></B></A>"},
        {"<A><group each='1:true 2:false 3'><B if='{a}' v='{n}'/></group></A>", "<A><B v='1'></B></A>"},
    };
    for (auto [source, result] : cases) EXPECT_EQ(written(source), result);
}

TEST(Kit, PointsAtMistakes) {
    // Lines are those of the source, not of the kit. In the third case the child is written
    // outside the piece and therefore does not see the piece's own w.
    const std::pair<const char*, const char*> cases[] = {
        {"<A>\n\n<Paper/></A>", "a.xml:3: Paper needs \"w\""},
        {"<A>\n<Paper w='wide'/></A>", "a.xml:2: cannot be worked out: {w/2}"},
        {"<Paper w='1'>\n<B v='{w}'/></Paper>", "a.xml:2: no such value: {w}"},
        {"<Text><B/></Text>", "Text takes no children"},
        {"<Loop/>", "Loop is made of itself"},
        {"<Row>\n<Sprite/></Row>", "a.xml:2: Sprite needs room"},
    };
    for (auto [source, mistake] : cases) EXPECT_THAT(written(source), HasSubstr(mistake));
}

TEST(Kit, RowsAndColumnsPlaceTheirChildren) {
    // 100 + 10 + 40 wide; the plain node stands with its corner.
    EXPECT_EQ(places("<Row gap='10'><A room='100,20'/><Node size='40,60'/></Row>"), "-25,0 35,-30 ");
    // Scaled, the first child takes 100 by 20, so its centre is at (50, -10). The inner row is 40
    // by 8 and starts below the gap: its centre is at x = 20 and y = -(20 + 4 + 4).
    EXPECT_EQ(places("<Column gap='4' anchor='0,1' align='left'><A room='50,10' scale='2'/>"
                     "<Row gap='0'><A each='1 2' room='20,8'/></Row></Column>"),
              "50,-10 20,-28 -10,0 10,0 ");
    // The column is 80 wide around 0, so its right edge is at 40. The label is placed by that
    // edge, the other child by its centre, 10 further left.
    EXPECT_EQ(places("<Column align='right' gap='0'><Label room='80,10'/><A room='20,10'/></Column>"),
              "40,5 30,-5 ");
    // An incomplete last line starts at the left instead of being centred.
    EXPECT_EQ(places("<Row wrap='2' gap='0'><A each='1..3' room='10,10'/></Row>"), "-5,5 5,5 -5,-5 ");
}

TEST(Kit, AColumnGrowsWithTheScreen) {
    // The panel is 30 high and the text 20, which takes half as readily: three quarters and one.
    const std::string column = written(
        "<Column anchor='0.5,1' grow='1' gap='0'><Node size='50,30' anchor='0.5,0.5'>"
        "<Panel growWhenTaller='0'/></Node><Label room='50,20'/></Column>");
    // The panel's centre moves by half of its growth, 0.75 / 2. The text moves by the whole of
    // that growth and half of its own: 0.75 + 0.25 / 2 = 0.875.
    EXPECT_THAT(column, HasSubstr("moveWhenTaller='-0.375'"));
    EXPECT_THAT(column, HasSubstr("<Panel growWhenTaller='0.75'>"));
    EXPECT_THAT(column, HasSubstr("moveWhenTaller='-0.875'"));

    // The same from the shortest screen on: 176 points are added up to the design's height.
    const std::string stretched = written(
        "<Column anchor='0.5,1' stretch='1' gap='0'><Node size='50,30' anchor='0.5,0.5'>"
        "<Panel growWhenTaller='0'/></Node><Label room='50,20'/></Column>");
    // These are the same shares, taken of the 176 points: 0.375 gives 66, 0.75 gives 132 and 0.875
    // gives 154.
    EXPECT_THAT(stretched, HasSubstr("position='0,-66' moveWithResolutionDiff='0.375'"));
    EXPECT_THAT(stretched, HasSubstr("size='100%,100%+132' flexibleHeightUp='132'"));
    EXPECT_THAT(stretched, HasSubstr("position='0,-154' moveWithResolutionDiff='0.875'"));
}
