/** What `pdf.ts` uses of it. */
declare module "pdfkit" {
  type TextOptions = { features?: string[]; lineBreak?: boolean };
  // biome-ignore lint/style/noDefaultExport: so it is
  export default class PdfDocument {
    constructor(options: { size: "A4"; margin: number; font: null; info: { Title: string } });
    on(event: "data", take: (chunk: Uint8Array<ArrayBuffer>) => void): this;
    on(event: "end", act: () => void): this;
    font(font: object): this;
    fontSize(size: number): this;
    widthOfString(text: string, options?: TextOptions): number;
    text(text: string, x: number, y: number, options?: TextOptions): this;
    link(x: number, y: number, width: number, height: number, url: string): this;
    fillColor(color: string, opacity?: number): this;
    rect(x: number, y: number, width: number, height: number): this;
    fill(color: string): this;
    image(source: ArrayBuffer, x: number, y: number, options: { fit: [number, number] }): this;
    save(): this;
    rotate(angle: number, options: { origin: [number, number] }): this;
    restore(): this;
    addPage(): this;
    end(): void;
  }
}
