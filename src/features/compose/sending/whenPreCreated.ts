import { vent } from '#base/bus';
import { Upload } from '#model/files/Upload';

const changes = ['attachment:precreated', 'attachment:error', 'attachment:removed', 'session:end'] as const;

/** Resolves once every file added to the message is part of the stored draft, has failed or was removed. */
export function whenPreCreated(messageGuid: string): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (Upload.recordsOf(messageGuid).some(({ attachmentGuid, uploadFailed }) => !attachmentGuid && !uploadFailed))
        return;
      vent.destroy(check);
      resolve();
    };
    for (const event of changes) vent.on(event, check, check);
    check();
  });
}
