import { render, type TemplateResult } from 'lit-html';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { App } from '#app/App';
import type { RouteOptions } from '#app/routing/route';
import { type AppEvents, type EventName, vent } from '#base/bus';
import { Locale } from '#locale/Locale';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { failure } from '#service/transport/answer';
import { MessagingAPI } from '#service/transport/MessagingAPI';
import { fyeo, record, useWorld } from '#widgets/files/testing/fileWorld';
import { FileViewController } from './FileViewController';

const ears = {};
let screen: FileViewController;

function listen<Name extends EventName>(name: Name) {
  const calls: Array<AppEvents[Name]> = [];
  vent.on(name, (...args: unknown[]) => calls.push(args as AppEvents[Name]), ears);
  return calls;
}

function open(changes: RouteOptions = {}) {
  const requests: Array<Parameters<typeof ServiceAttachment.getAttachmentDetails>> = [];
  vi.spyOn(ServiceAttachment, 'getAttachmentDetails').mockImplementation((...request) => void requests.push(request));
  const prompts = listen('confirm:event');
  const page = {
    requests,
    prompts,
    previews: listen('view:attachment'),
    sheets: listen('set:trackleaf:file:view:options'),
    alerts: listen('alert:event'),
    routes: listen('app:clean:route'),
    respond: (answer: object) => requests.at(-1)![1]!(answer as never, {}),
    enter(password: string) {
      const [{ message, callback }] = prompts.at(-1)!;
      render(message as TemplateResult, document.querySelector('aside')!);
      document.querySelector('input')!.value = password;
      callback!(true);
    },
  };
  screen = new FileViewController(document.querySelector('main')!, { route: { module: 'f', guid: 'a1' }, changes });
  return page;
}

beforeEach(() => {
  useWorld();
  document.body.innerHTML = '<main></main><aside></aside>';
});

afterEach(() => {
  screen.destroy();
  vent.destroy(ears);
  MessagingAPI.buildVersion = undefined;
});

it('shows the preview and the sheet, and runs the callback of the route once', () => {
  const callback = vi.fn();
  const { respond, previews, sheets } = open({ callback });
  respond(record());
  const target = document.getElementById('filePreviewContainer');
  expect(previews[0]![0]).toMatchObject({ guid: 'a-1', fromFileList: true, target });
  expect([sheets.length, callback.mock.calls.length, document.querySelector('.not-preview')]).toEqual([1, 0, null]);
  previews[0]![1]!();
  vent.pub('refresh:module:view:item');
  previews[1]![1]!();
  expect(callback).toHaveBeenCalledOnce();
});

it('previews a protected file only after its password is entered', () => {
  const { respond, enter, previews, sheets } = open();
  respond(record(fyeo));
  vent.pub('refresh:module:view:item');
  expect(previews).toEqual([]);
  enter('2468');
  expect([previews[0]![0].fyeoPassword, sheets[0]![0].fyeoPassword]).toEqual(['2468', '2468']);
});

it.each([
  ['closes', false, [1, 1]],
  ['asks again in single mode', true, [2, 0]],
])('%s when its prompt is left with Escape', (_, isSingleMode, expected) => {
  App.singleMode.enabled = isSingleMode;
  const { respond, prompts, routes } = open();
  respond(record(fyeo));
  prompts[0]![0].escapecallback!();
  expect([prompts.length, routes.length]).toEqual(expected);
});

it('returns to the prompt in single mode after an empty or wrong password', () => {
  App.singleMode.enabled = true;
  const { respond, enter, prompts, alerts, requests, routes } = open();
  const locked = { ...failure('38', 'Locked'), ...fyeo, canPreview: true };
  respond(locked);
  expect(prompts[0]![0]).toMatchObject({ showCancelButton: false, hideCloseIcon: true });
  enter('');
  alerts[0]![0].callback!();
  enter('wrong');
  respond(locked);
  alerts[1]![0].callback!();
  expect(requests.map(([wanted]) => wanted)).toMatchObject([{ password: false }, { password: 'wrong' }]);
  expect([prompts.length, routes]).toEqual([3, []]);
});

it('has the service check a password in single mode, also when the details came without one', () => {
  App.singleMode.enabled = true;
  const { respond, enter, requests, previews } = open();
  respond(record(fyeo));
  enter('2468');
  expect([requests.at(-1)![0], previews]).toMatchObject([{ password: '2468' }, []]);
  respond(record(fyeo));
  expect(previews[0]![0]).toMatchObject({ fyeoPassword: '2468' });
});

const recalled = { hasAccess: false, shares: [{ assetGuid: 'A1', unshareReason: 'Recalled by Message' }] };
const { ATTACHMENT_NO_ACCESS_TITLE } = Locale.Trackleaf;

it.each([
  ['a recalled file', record(recalled), undefined, ATTACHMENT_NO_ACCESS_TITLE],
  [
    'a recalled document',
    record({ ...recalled, type: 'ESignature' }),
    undefined,
    Locale.ESIGNATURE.ESIGN_EXPIRED_OR_RECALLED.TITLE,
  ],
  ['error 907', failure('907', ''), '7.2', ATTACHMENT_NO_ACCESS_TITLE],
  ['error 907 of an old build', failure('907', ''), '6.90', Locale.ViewMessage.LOGIN_PEN.TITLE],
])('closes with an alert after %s', (_, answer, build, title) => {
  MessagingAPI.buildVersion = build;
  const { respond, alerts, routes, previews } = open();
  respond(answer);
  expect([alerts, routes, previews]).toMatchObject([[[{ title }]], [[]], []]);
});

it('reads the details again, after a failure, when the row is clicked once more', () => {
  const { respond, requests, previews } = open();
  vent.pub('refresh:module:view:item');
  respond(failure('800', 'Broken'));
  vent.pub('refresh:module:view:item');
  respond(record());
  vent.pub('refresh:module:view:item');
  expect([requests.length, previews.length]).toEqual([2, 2]);
});

it('hides the loader and drops the response when it is closed early', () => {
  const { respond, previews, sheets } = open();
  const hidden = listen('hide:main:page:loader');
  screen.destroy();
  respond(record());
  expect([hidden.length, previews, sheets]).toEqual([1, [], []]);
});
