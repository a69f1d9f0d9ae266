import { expect, it } from 'vitest';
import { signUpProblem } from './signUpProblem';

const fine = {
  emailAddress: 'nele@harbour.example',
  firstName: 'Nele',
  lastName: 'Neu',
  password: 'one',
  repeated: 'one',
  company: '',
  isAgreed: true,
};

it.each([
  [{ emailAddress: '', lastName: '' }, 'emailAddress'],
  [{ emailAddress: 'nele', lastName: '' }, 'emailAddress'],
  [{ firstName: '', password: '' }, 'firstName'],
  [{ lastName: '', repeated: '' }, 'lastName'],
  [{ password: '', repeated: '' }, 'password'],
  [{ repeated: '', isAgreed: false }, 'repeated'],
  [{ repeated: 'One', isAgreed: false }, 'repeated'],
  [{ isAgreed: false }, 'isAgreed'],
  [{}, undefined],
])('finds the first problem of %j', (change, field) => {
  expect(signUpProblem({ ...fine, ...change }, true)?.field).toBe(field);
});

it('does not require agreement when the portal has no terms', () => {
  expect(signUpProblem({ ...fine, isAgreed: false }, false)).toBeUndefined();
});
