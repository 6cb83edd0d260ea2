import type { Bidi } from "bidi-js";
import type { Font } from "fontkit";
import type { Language } from "./server";

async function load() {
  const [{ default: Document }, { create }, { default: makeBidi }, ...fonts] = await Promise.all([
    import("pdfkit"),
    import("fontkit"),
    import("bidi-js"),
    import("@fontsource/ibm-plex-sans-arabic/files/ibm-plex-sans-arabic-arabic-400-normal.woff?inline"),
    import("@fontsource/ibm-plex-sans-arabic/files/ibm-plex-sans-arabic-latin-400-normal.woff?inline"),
  ]);
  const faces = fonts.map((font) => {
    const bytes = atob(font.default.split(",")[1] ?? "");
    return faceOf(create(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))) as Font);
  });
  return { Document, bidi: makeBidi(), faces };
}
let loaded: ReturnType<typeof load> | undefined;
export const pdfLibrary = () => (loaded ??= load());

type Face = ReturnType<typeof faceOf>;
type Shaped = ReturnType<Font["layout"]>;

/** A font that draws joined Arabic whose text can be selected. A line's piece names its direction as its feature. */
function faceOf(font: Font) {
  const shape = font.layout.bind(font);
  const has = new Set(font.characterSet);
  const seen = new Map<string, Shaped>();
  const layout = (text: string, [direction = "ltr"]: string[] = []) => {
    const isArabic = direction === "rtl";
    const shaped =
      seen.get(direction + text) ?? shape(text, isArabic ? { kern: false } : {}, undefined, undefined, direction);
    if (isArabic && !seen.has(direction + text)) straighten(shaped);
    seen.set(direction + text, shaped);
    const positions = shaped.positions.map((position) => ({ ...position })); // the document scales them
    return Object.assign(Object.create(shaped), { positions }) as Shaped;
  };
  return Object.assign(font, { layout, has: (letter: string) => has.has(letter.codePointAt(0) ?? 0) });
}

/** Marks beside their letters, letters in the order in which they are read. */
function straighten(shaped: Shaped) {
  shaped.glyphs = shaped.glyphs.map(
    ({ id, advanceWidth, codePoints }) => ({ id, advanceWidth, codePoints: [...codePoints].reverse() }) as never,
  );
  shaped.positions.forEach((position, index, all) => {
    position.yOffset = 0;
    const before = all[index - 1];
    if (!before) return;
    before.xAdvance += position.xOffset;
    position.xAdvance -= position.xOffset;
    position.xOffset = 0;
  });
}

type Piece = { text: string; font: Face; features: string[] };

/** A line's pieces from left to right, each of one direction and one font. */
function piecesOf(text: string, base: "rtl" | "ltr", bidi: Bidi, faces: Face[]) {
  const pieces: Piece[] = [];
  const found = bidi.getEmbeddingLevels(text, base);
  for (const index of bidi.getReorderedIndices(text, found)) {
    const letter = text[index] ?? "";
    if (/[\u200e\u200f\u2066-\u2069]/.test(letter)) continue; // they have done their work
    const isRtl = (found.levels[index] ?? 0) % 2 === 1;
    const direction = isRtl ? "rtl" : "ltr";
    const shown = (isRtl && bidi.getMirroredCharacter(letter)) || letter;
    const last = pieces.at(-1);
    const font = last?.font.has(shown) ? last.font : (faces.find((face) => face.has(shown)) ?? faces[0]);
    if (last && last.font === font && last.features[0] === direction)
      last.text = isRtl ? shown + last.text : last.text + shown;
    else if (font) pieces.push({ font, features: [direction], text: shown });
  }
  return pieces;
}

const margin = 64;
const page = { width: 595, height: 842 };

type Line = {
  y: number;
  size?: number;
  align?: "start" | "center" | "end";
  /** Where a press on it leads. */
  link?: string;
  /** The room that it stands in, from the page's left edge; all between the margins by itself. */
  left?: number;
  width?: number;
  color?: string;
};

/** An empty document to write into. Nothing is cut off by itself: `wrap` says how many lines a text takes. */
export async function openPdf(language: Language, title: string, { margin: edge = margin } = {}) {
  const { Document, bidi, faces } = await pdfLibrary();
  const base = language === "ar" ? "rtl" : "ltr";
  const document = new Document({ size: "A4", margin: 0, font: null, info: { Title: title } });
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  const done = new Promise<void>((resolve) => document.on("data", (chunk) => chunks.push(chunk)).on("end", resolve));
  const room = page.width - 2 * edge;

  const widthOfPieces = (pieces: Piece[]) =>
    pieces.reduce((sum, { font, ...piece }) => sum + document.font(font).widthOfString(piece.text, piece), 0);
  const widthOf = (text: string, size = 12) => {
    document.fontSize(size);
    return widthOfPieces(piecesOf(text, base, bidi, faces));
  };

  function write(
    text: string,
    { y, size = 12, align = "start", link, left = edge, width = room, color = "#111" }: Line,
  ) {
    document.fontSize(size).fillColor(color);
    const pieces = piecesOf(text, base, bidi, faces);
    const own = widthOfPieces(pieces);
    const isLeft = align !== "center" && (align === "start") === (base === "ltr");
    let x = align === "center" ? left + (width - own) / 2 : isLeft ? left : left + width - own;
    if (link) document.link(x, y, own, size * 1.4, link);
    for (const piece of pieces) {
      document.font(piece.font).text(piece.text, x, y, { ...piece, lineBreak: false });
      x += document.widthOfString(piece.text, piece);
    }
  }

  /** Each line takes the words that fit, and a word that does not fit as many letters as do. */
  function wrap(text: string, size = 12, width = room) {
    const lines = [""];
    for (const word of text.split(" ")) {
      const longer = `${lines.at(-1)} ${word}`.trimStart();
      if (widthOf(longer, size) <= width) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    return lines.filter((line, index) => line || index > 0 || lines.length === 1).flatMap((line) => broken(line));

    function broken(line: string): string[] {
      if (widthOf(line, size) <= width || line.length < 2) return [line];
      let end = line.length - 1;
      while (end > 1 && widthOf(line.slice(0, end), size) > width) end--;
      return [line.slice(0, end), ...broken(line.slice(end))];
    }
  }

  return {
    isRtl: base === "rtl",
    page,
    edge,
    room,
    widthOf,
    write,
    wrap,
    document,
    newPage: () => void document.addPage(),
    close: async () => {
      document.end();
      await done;
      return new Blob(chunks, { type: "application/pdf" });
    },
  };
}
export type Pdf = Awaited<ReturnType<typeof openPdf>>;

export type Paragraph = Pick<Line, "size" | "align" | "link"> & {
  text: string;
  /** What stands before it. */
  space?: number;
};

/** A document of paragraphs, as long as it needs to be. */
export async function makePdf(language: Language, title: string, paragraphs: Paragraph[]): Promise<Blob> {
  const pdf = await openPdf(language, title);
  let y = margin;
  for (const { text, space = 0, size = 12, ...looks } of paragraphs) {
    y += space;
    for (const line of text.split("\n").flatMap((part) => pdf.wrap(part, size))) {
      if (y + size * 1.7 > page.height - margin) {
        pdf.newPage();
        y = margin;
      }
      pdf.write(line, { y, size, ...looks });
      y += size * 1.7;
    }
  }
  return pdf.close();
}
