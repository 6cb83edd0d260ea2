/** A file to keep, under the name that it is given. */
export const fileAnswer = (content: Blob, name: string) =>
  new Response(content, {
    headers: {
      "Content-Type": content.type,
      "Content-Disposition": `attachment; filename*=UTF-8''${encodeURIComponent(name)}`,
      "X-Content-Type-Options": "nosniff",
    },
  });
