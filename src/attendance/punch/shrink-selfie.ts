/**
 * Scales a picture down to at most 480 pixels on its longest side and encodes it as JPEG, trying
 * lower qualities until one fits into 61,440 bytes. If none fits, the smallest attempt is returned
 * all the same, so callers cannot count on the limit.
 */
const longestSide = 480;
const mostBytes = 61_440;
const qualities = [0.8, 0.7, 0.6, 0.5, 0.4, 0.3, 0.2];

/** A face stays a face in 60 kB, and a slow line carries it. */
export async function shrinkSelfie(picture: Blob) {
  const bitmap = await createImageBitmap(picture);
  // The cap of 1 keeps small pictures at their size.
  const scale = Math.min(1, longestSide / Math.max(bitmap.width, bitmap.height));
  const canvas = document.createElement("canvas");
  canvas.width = Math.round(bitmap.width * scale);
  canvas.height = Math.round(bitmap.height * scale);
  canvas.getContext("2d")?.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  let smallest: Blob | undefined;
  for (const quality of qualities) {
    const jpeg = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, "image/jpeg", quality));
    if (!jpeg) throw new Error("CAMERA_UNAVAILABLE");
    if (!smallest || jpeg.size < smallest.size) smallest = jpeg;
    if (jpeg.size <= mostBytes) break;
  }
  return new Uint8Array(await (smallest as Blob).arrayBuffer());
}
