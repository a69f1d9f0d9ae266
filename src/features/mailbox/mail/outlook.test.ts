import { afterEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { outlook } from './outlook';

const context = {};
afterEach(() => vent.destroy(context));

it('counts a folder’s unread mails in any language, and all drafts', async () => {
  const folder = (filterId: string, lv: number) => ({
    id: filterId,
    filterId,
    lv,
    displayName: 'X',
    totalItemCount: 9,
  });
  // the inbox is named "Posteingang", its route key is "inbox"
  const folderRoute = {
    inbox: { ...folder('inbox', 0), displayName: 'Posteingang' },
    drafts: folder('drafts', 0),
    inbox_x: folder('inbox_x', 1),
  };
  const counted = { unreadItemCount: 4, totalItemCount: 9 };
  App.outlookController = { loggedIn: true, folderRoute };
  vent.on('outlook:get:folder', (id, done) => done?.({ id, ...counted }), context);
  const counts = ['inbox', 'drafts', 'inbox_x'].map((key) => outlook.unreadCount(key));
  expect(await Promise.all(counts)).toEqual([4, 9, 4]);
});
