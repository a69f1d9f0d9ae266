import { expect, it, onTestFinished } from 'vitest';
import { vent } from '#base/bus';
import { striptags } from '#base/html/striptags';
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

it('changes nothing but the addresses of pictures, whatever their Content-IDs hold', () => {
  const quote = '<img src="cid:a"><b title=" onerror=alert() ">Pay</b></div><p>"cid:o\'neil&amp;co"</p>';
  const body = striptags(`<div class="vp-quote">${quote}<img src="cid:o'neil&co">`);
  const pictures = new DraftPictures();
  const files = ['a"><b title=', "o'neil&co"].map((contentId) => ({
    contentId,
    name: '',
    mime: 'image/png',
    data: 'UE5H',
  }));
  pictures.add(files, { body } as BasicMailContent);
  const shown = pictures.forEditor(body);
  expect(shown).toBe(body.replace(`src="cid:o'neil&amp;co"`, 'src="data:image/png;base64,UE5H"'));
  expect(pictures.forMailbox(shown)).toBe(body);
});

it('embeds no picture that would exceed the limit because the text shows it many times', () => {
  const body = striptags('<img src="cid:plan">'.repeat(3));
  const pictures = new DraftPictures();
  pictures.add([{ contentId: 'plan', name: '', mime: 'image/png', data: 'UE5H' }], { body } as BasicMailContent, 11);
  expect(pictures.forEditor(body)).toBe(body);
});
