import { EMPTY } from 'rxjs';
import { RetryingUploader } from './retrying-uploader';

it.each([
  ['is new in the list', ['old.pdf'], ['old.pdf', 'photo.jpg'], 1],
  ['has the name of a known document', ['photo.jpg'], ['photo.jpg'], 2],
  ['took the place of deleted documents', ['old.pdf', 'old.pdf'], ['old.pdf', 'photo.jpg'], 1],
])(
  'removes a failed photo only if the server lists a new document of its name: it %s',
  (_, known, listed, waiting) => {
    const config = { uploaderId: 1, description: '', fileExtensions: [], uploadUrl$: EMPTY };
    const ignore = () => {};
    const uploader = new RetryingUploader(config, {
      afterAddingFile: ignore,
      onAddingFileFailed: ignore,
      onFileChanged: ignore,
      onErrorItem: ignore,
      onSuccessItem: ignore,
      onUploadComplete: ignore,
    });
    [1, 2].forEach(() => uploader.fail(new File(['x'], 'photo.jpg')));
    uploader.forgetArrived(known, listed);
    expect(uploader.waiting()).toHaveLength(waiting);
  },
);
