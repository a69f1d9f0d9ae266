import { afterEach, expect, it } from 'vitest';
import { App } from '#app/App';
import { vent } from '#base/bus';
import { outlook } from './outlook';

const context = {};
afterEach(() => vent.destroy(context));

it('counts the unread mails of a top-level folder in any language, but not those of a nested one', async () => {
  const folder = (filterId: string, lv: number) => ({
    id: filterId,
    filterId,
    lv,
    displayName: 'X',
    totalItemCount: 9,
  });
  // the inbox is named "Posteingang", its route key is "inbox"
  const folderRoute = { inbox: { ...folder('inbox', 0), displayName: 'Posteingang' }, inbox_x: folder('inbox_x', 1) };
  App.outlookController = { loggedIn: true, folderRoute };
  vent.on('outlook:get:folder', (id, done) => done?.({ id, unreadItemCount: 4 }), context);
  expect([await outlook.unreadCount('inbox'), await outlook.unreadCount('inbox_x')]).toEqual([4, undefined]);
});
