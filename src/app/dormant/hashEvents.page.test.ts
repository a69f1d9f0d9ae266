import { afterEach, expect, it } from 'vitest';
import { vent } from '#base/bus';
import { Router, Routing } from './hashEvents';

const context = {};
const calls: unknown[] = [];
const hashChange = () => new Promise((done) => window.addEventListener('hashchange', done, { once: true }));

afterEach(() => {
  vent.destroy(context);
  calls.length = 0;
  history.replaceState(null, '', location.pathname);
});

it('publishes a hash by its first segment, with what the caller of the navigation passed', async () => {
  vent.on('route:event:login', (...args) => calls.push(args), context);
  vent.on('route:event', (...args) => calls.push(args), context);
  const routing = new Routing();
  const callback = () => {};
  for (const navigate of [
    () => routing.go('login/acme', 5, callback),
    () => location.assign('#login/globex'),
    () => routing.go(''),
  ]) {
    navigate();
    await hashChange();
  }
  routing.destroy();
  location.assign('#login');
  await hashChange();
  expect(calls).toEqual([
    [['login', 'acme'], { data: 5, last: '', callback }],
    [['login', 'globex'], {}],
    [[''], { last: 'login/globex' }],
  ]);
});

it('publishes the whole hash, and the first one on request', async () => {
  vent.on('login:route:event', () => calls.push('login'), context);
  vent.on('register:route:event', () => calls.push('register'), context);
  const router = new Router();
  router.initialize();
  location.assign('#register');
  await hashChange();
  router.initialize();
  location.assign('#login');
  await hashChange();
  router.destroy();
  expect(calls).toEqual(['register', 'register', 'login']);
});
