import { expect, it, onTestFinished } from 'vitest';
import { vent } from '#base/bus';
import type { OutlookAttachment, OutlookMessage } from '#model/mail/outlook';
import { DraftPictures } from './DraftPictures';
import type { BasicMailContent } from './Mailbox';
import { outlook } from './outlook';

it('shows the pictures of an Outlook draft in the editor, and saves their own addresses', async () => {
  const owner = {};
  onTestFinished(() => void vent.destroy(owner));
  const content = '<p><img src="cid:plan"><img src="cid:lost"><img src="cid:page"></p>';
  const mail: OutlookMessage = { id: 'a', hasAttachments: false, body: { contentType: 'html', content } };
  const value: OutlookAttachment[] = [
    { id: 'b', contentId: 'plan', contentType: 'image/png', contentBytes: 'UE5H' },
    { id: 'c', contentId: 'page', contentType: 'text/html', contentBytes: 'UE5H' },
  ];
  vent.on('outlook:get:message', (_, done) => done?.(mail), owner);
  vent.on('outlook:get:message:attachment:list', (_, done) => done?.({ value }), owner);

  const draft = (await outlook.read('a')) as BasicMailContent;
  const pictures = new DraftPictures();
  await pictures.load(draft);
  const shown = pictures.forEditor(draft.body);
  expect(shown).toBe(content.replace('cid:plan', 'data:image/png;base64,UE5H'));
  expect(pictures.forMailbox(shown)).toBe(content);
});
