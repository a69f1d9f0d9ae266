import type { PublicSettings, ServiceSettings } from '../app/portalSettings';

declare module './storedAnswer' {
  interface StoredAnswers {
    servicepublicsettings: PublicSettings;
    servicesettings: ServiceSettings;
  }
}
