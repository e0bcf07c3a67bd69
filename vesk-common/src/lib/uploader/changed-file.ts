/** The message for a file that was changed. */
export const changedFileText = ({ name }: File) =>
  `Il file ${name} è stato modificato o eliminato dopo la scelta: rimuovilo e sceglilo di nuovo`;

/** True if the file was changed or deleted after the customer chose it. The browser refuses to read and send such a file. */
export async function isChanged(file: File): Promise<boolean> {
  try {
    await file.slice(0, 1).arrayBuffer();
    return false;
  } catch {
    return true;
  }
}
