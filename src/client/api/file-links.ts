import { type MouseEvent, useEffect, useState } from "react";
import { apiBase, getNativeBridge } from "../phone/bridge";
import { downloadFileContent, fileContentPath } from "./files";
import { path } from "./path";
import { requestTicket } from "./tickets";

const contentUrl = (fileId: string) => apiBase + fileContentPath(fileId);

/** The source of a picture. On the phone, whose token no picture can carry, it is downloaded first. */
export function useFileUrl(fileId: string | null | undefined) {
  const isDownloaded = Boolean(fileId && getNativeBridge());
  const [downloaded, setDownloaded] = useState<string>();

  useEffect(() => {
    if (!fileId || !isDownloaded) return;
    let url: string | undefined;
    let isWanted = true;
    downloadFileContent(fileId)
      .then(({ blob }) => {
        if (!isWanted) return;
        url = URL.createObjectURL(blob);
        setDownloaded(url);
      })
      .catch(() => {}); // the place of the picture stays empty
    return () => {
      isWanted = false;
      setDownloaded(undefined);
      if (url) URL.revokeObjectURL(url);
    };
  }, [fileId, isDownloaded]);

  if (!fileId) return undefined;
  return isDownloaded ? downloaded : contentUrl(fileId);
}

/** For a link that opens a stored file: `<Anchor {...fileLinkProps(id)}>`. */
export function fileLinkProps(fileId: string) {
  const href = contentUrl(fileId);
  if (!getNativeBridge()) return { href, target: "_blank" };
  const open = async () => {
    const ticket = await requestTicket(path`/files/${fileId}/link`);
    location.assign(`${href}?ticket=${encodeURIComponent(ticket)}`);
  };
  return {
    href,
    onClick: (event: MouseEvent) => {
      event.preventDefault();
      open().catch(() => {});
    },
  };
}
