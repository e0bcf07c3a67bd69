/** A rule of the upload queue. The queue names the rule that refused a file. */
export interface UploadFilter {
  name: string;
  fn(item: { name?: string }, options?: unknown): boolean;
}

/** Accepts files by their extension. `allowedExtensions` are in lower case and without dots; without any, all will do. */
export function getFileExtensionsAllowedFilter(allowedExtensions: readonly string[]): UploadFilter {
  return {
    name: 'fileExtensionsAllowedFilter',
    fn: ({ name = '' }) => {
      const extension = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : '';
      return !allowedExtensions.length || allowedExtensions.includes(extension.toLowerCase());
    },
  };
}
