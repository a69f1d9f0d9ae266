import { isDocument } from '#model/files/fileLook';
import { windowAddress } from '#service/session/windowAddress';
import type { PrintCall } from './events';

/** The address of a window that signs in with the session's token, opens the item and prints it. */
export function printWindowAddress(...call: PrintCall): string {
  return windowAddress(printRoute(...call));
}

function printRoute(...[kind, request]: PrintCall): string {
  const guid = encodeURIComponent(request.guid);
  if (kind === 'print:file') return `${isDocument(request) ? 'd' : 'f'}/a/v/${guid}/p`;
  if (kind === 'print:file:tl') return `${isDocument(request.file) ? 'd' : 'f'}/a/v/${guid}/ptl`;
  if (request.printTl) return `m/i/v/${guid}/ptl`;
  return `m/i/v/${guid}/${request.printWithTl ? 'pwtl' : 'p'}`;
}
