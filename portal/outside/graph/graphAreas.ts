/*
 * Joins the Graph routes into two areas: those below /v1.0 go through withBearer, and downloads
 * lie beside them without it. Both word a refusal as a code and a message.
 */
import type { Area, Refusal } from '../../routes.ts';
import { calendarRoutes } from './calendar.ts';
import { downloadRoutes, driveRoutes } from './drives.ts';
import { mailRoutes } from './mail.ts';
import { peopleRoutes } from './people.ts';
import { withBearer } from './wire.ts';

const refuse = ({ errorCode, message }: Refusal) => ({ error: { code: errorCode, message } });

/** The simulated Microsoft Graph. */
export const graphAreas: Area[] = [
  {
    address: /^\/outside\/graph\/v1\.0(?=\/)/,
    open: withBearer({ ...mailRoutes, ...calendarRoutes, ...driveRoutes, ...peopleRoutes }),
    refuse,
  },
  { address: /^\/outside\/graph(?=\/)/, open: downloadRoutes, refuse },
];
