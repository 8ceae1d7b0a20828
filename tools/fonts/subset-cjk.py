#!/usr/bin/env python3
"""Makes NotoSansCJK-Regular.ttc and NotoSansCJK-Bold.ttc in src/Norvi.Engine/Fonts from the whole ones.

The whole collections hold ten faces and 40 MB. Kept are the faces for Japanese, Korean and simplified Chinese
(members 0, 1 and 2) with the characters that their texts need, horizontal writing only, without hints (the engine
draws without them). All three faces keep one set of glyphs, so that the collection stores their outlines once.

Usage: subset-cjk.py FOLDER_OF_THE_WHOLE_COLLECTIONS     (needs fonttools)
"""
import sys
from pathlib import Path

from fontTools import subset
from fontTools.ttLib import TTCollection

TARGET = Path(__file__).resolve().parents[2] / "src/Norvi.Engine/Fonts"
HAN = range(0x4E00, 0xA000)
HANGUL = set(range(0xAC00, 0xD7A4)) | set(range(0x1100, 0x1200)) | set(range(0x3130, 0x3190))
PUNCTUATION = (
    set(range(0x20, 0x180)) | set(range(0x2000, 0x2070)) | set(range(0x2100, 0x2200)) | set(range(0x2460, 0x2500))
    | set(range(0x25A0, 0x2670)) | set(range(0x2E80, 0x3130)) | set(range(0x31A0, 0x3400)) | set(range(0xFE30, 0xFE50))
    | set(range(0xFF00, 0xFFF0))
)


def encodable(codec):
    """The Han characters that a national character set holds."""
    return {code for code in HAN if chr(code).encode(codec, "ignore")}


# The characters whose glyphs are kept, for each member.
WANTED = [
    encodable("euc_jis_2004") | PUNCTUATION,
    encodable("euc_kr") | HANGUL,
    set(HAN) | PUNCTUATION,
]


def options():
    chosen = subset.Options()
    chosen.drop_tables += ["vhea", "vmtx", "VORG", "BASE", "GPOS", "GSUB"]
    chosen.hinting = False
    chosen.notdef_outline = True
    chosen.name_IDs = ["*"]
    return chosen


def keep_characters(font, glyphs):
    """Leaves the characters that have one of the glyphs; variation sequences would ask for more of them."""
    font["cmap"].tables = [table for table in font["cmap"].tables if table.format != 14]
    for table in font["cmap"].tables:
        table.cmap = {code: glyph for code, glyph in table.cmap.items() if glyph in glyphs}


def main(folder):
    for weight in ("Regular", "Bold"):
        collection = TTCollection(Path(folder) / f"NotoSansCJK-{weight}.ttc")
        del collection.fonts[3:]
        maps = [font.getBestCmap() for font in collection.fonts]
        glyphs = {cmap[code] for cmap, codes in zip(maps, WANTED) for code in codes if code in cmap}
        for font in collection.fonts:
            keep_characters(font, glyphs)

        first, *others = collection.fonts
        subsetter = subset.Subsetter(options())
        subsetter.populate(glyphs=glyphs, unicodes=first.getBestCmap())
        subsetter.subset(first)
        for font in others:
            for tag in set(font.keys()) - {"GlyphOrder", "cmap", "name", "OS/2"}:
                del font[tag]
            font.setGlyphOrder(first.getGlyphOrder())
            for tag in set(first.keys()) - set(font.keys()):
                font[tag] = first[tag]

        target = TARGET / f"NotoSansCJK-{weight}.ttc"
        collection.save(target, shareTables=True)
        print(target.name, target.stat().st_size, len(first.getGlyphOrder()), flush=True)


if __name__ == "__main__":
    main(sys.argv[1])
