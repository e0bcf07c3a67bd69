/** A rule of the upload queue, which reports the `name` of the rule that refused a file. */
export interface UploadFilter {
  name: string;
  fn(item: { name?: string }, options?: unknown): boolean;
}

/**
 * Accepts files by their extension. `allowedExtensions` are in lower case and without dots. An empty list allows all.
 */
export function getFileExtensionsAllowedFilter(allowedExtensions: readonly string[]): UploadFilter {
  return {
    name: 'fileExtensionsAllowedFilter',
    fn: ({ name = '' }) => {
      const extension = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : '';
      return !allowedExtensions.length || allowedExtensions.includes(extension.toLowerCase());
    },
  };
}
