const longestSide = 512;
const mostBytes = 1024 * 1024;

export const photoTypes = "image/jpeg,image/png,image/webp";

/** Makes a photo small enough for a phone's line: a JPEG of 512 pixels at most. Fails for what is no picture. */
export async function resizePhoto(file: Blob) {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  const canvas = document.createElement("canvas");
  canvas.width = Math.max(1, Math.round(picture.width * scale));
  canvas.height = Math.max(1, Math.round(picture.height * scale));
  const context = canvas.getContext("2d");
  if (!context) throw new Error("No canvas");
  context.fillStyle = "white"; // a JPEG would turn what is transparent black
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = "high";
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  for (const quality of [0.85, 0.7, 0.5]) {
    const photo = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/jpeg", quality));
    if (photo && photo.size <= mostBytes) return photo;
  }
  throw new Error("Photo too large");
}
