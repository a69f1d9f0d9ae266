import { App } from '#app/App';
import type { PublicSettings, ServiceSettings } from '#app/portal/portalSettings';
import { type OperationEvents, operation, service } from '../transport/operation';
import { storedAnswer } from '../transport/storedAnswer';

const hour = 3_600_000;

const storedSettings = () => storedAnswer('servicesettings', { lifetime: 24 * hour });

const keepProductType = ({ productType = 0 }: { productType?: number }) => {
  App.ProductType = productType;
};

const settingsOperations = {
  /** Portal settings available without sign-in. */
  getServicePublicSettings: operation<PublicSettings>()(
    'api:public:get:service:settings',
    () => ({ path: '/public/service/settings', json: {} }),
    { stored: () => storedAnswer('servicepublicsettings', { lifetime: hour }) },
  ),
  /** Portal settings for signed-in users. */
  getServiceSettings: operation<ServiceSettings>()(
    'api:get:service:settings',
    () => ({ path: '/service/settings', json: {} }),
    { stored: storedSettings, keep: keepProductType },
  ),
  /** Like `getServiceSettings`, but as a background request that bypasses the cache. */
  getServiceSettingsFlag: operation<ServiceSettings>()(
    'api:get:service:settings:flag',
    () => ({ path: '/service/settings', json: {}, isBackground: true }),
    {
      completes: 'api:get:service:settings:complete',
      stored: () => ({ ...storedSettings(), read: () => undefined }),
      keep: keepProductType,
    },
  ),
  getServiceProductType: operation<{ productType?: number }>()(
    'api:get:service:product:type',
    () => ({ path: '/service/productType', json: {} }),
    { keep: keepProductType },
  ),
};

declare module '#base/bus' {
  interface AppEvents extends OperationEvents<typeof settingsOperations> {}
}

declare module '#app/App' {
  interface Application {
    /** The portal's product edition: 0, 1 or 2. */
    ProductType: number;
  }
}

declare module '../transport/storedAnswer' {
  interface StoredAnswers {
    servicepublicsettings: PublicSettings;
    servicesettings: ServiceSettings;
  }
}

export const ServiceService = service(settingsOperations, (plain) => ({
  getServiceSettings: (callback) =>
    plain.getServiceSettings((answer, request) => {
      // `keep` runs for a fresh response only, which may never come
      if (request.isCached && !answer.responseStatus) keepProductType(answer);
      callback?.(answer, request);
    }),
}));
