/**
 * A download to read with `use`. React takes any promise for one that is still to come, and then shows a placeholder for
 * at least a third of a second, unless the promise says that it is fulfilled.
 */
export function readAtOnce<Value>(download: Promise<Value>) {
  download.then(
    (value) => Object.assign(download, { status: "fulfilled", value }),
    () => {},
  );
  return download;
}
