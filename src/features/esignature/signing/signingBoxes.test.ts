/*
 * Checks that signingBoxes puts the signed-in user in the place of a signer without a user, and
 * marks that signer's box alone as own. The name comes from the settings, so these have to be
 * filled before the call.
 */
import { expect, it } from 'vitest';
import { fakePortal, GUSTAV, PETRA } from '#model/testing/fakePortal';
import { Data } from '#service/user/userSettings';
import { signingBoxes } from './signingBoxes';

it('gives the boxes of a signer without a user to the signed-in user, under their name', () => {
  fakePortal();
  Object.assign(Data.settings!, { firstName: 'Petra', lastName: 'Probe' });
  const box = { type: 'Initials', page: 1, xPosition: 0, yPosition: 0 } as const;
  const signers = [
    { order: 1, placeholders: [box] },
    { user: { email: GUSTAV }, order: 1, placeholders: [box] },
  ];
  const boxes = signingBoxes(signers, [{ width: 600, height: 800 }]);
  expect(boxes).toMatchObject([
    { isOwn: true, user: { email: PETRA, firstName: 'Petra', lastName: 'Probe' } },
    { isOwn: false, user: { email: GUSTAV } },
  ]);
});
