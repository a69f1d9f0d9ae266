// The part of the feature that loads after the first rows of the list, or with an earlier request to it.
import { ignorePendingResponses } from './request';
import { stopServerChecks } from './transfer/serverCheck';
import { tileStateOf, UploadFollower } from './UploadFollower';

export { uploadChosenFile, uploadFetchedFile } from './addFile';
export { moveFile } from './moveFile';
export { nameSentMessage } from './nameSentMessage';
export { removeFile, removeFilesOf } from './removeFile';
export { checkAllProgress } from './transfer/serverCheck';

export const follower = new UploadFollower(tileStateOf);

/** Stops the timers, and the flows that wait for a response. Transfers end with their records. */
export function stop(): void {
  ignorePendingResponses();
  stopServerChecks();
  follower.stop();
}
