import { App } from '#app/App';
import { type AppEvents, type EventName, vent } from '#base/bus';
import type { Args } from '#base/Vent';
import { asAnswer } from '#service/transport/parseAnswer';
import { BaseController } from '#view/BaseController';
import { completionOf, responses } from './responses';
import { sampleContacts } from './samples';

/** Serves the requests of `responses` in place of the service: with a completion event, never through a callback. */
export class MockDataController extends BaseController {
  constructor() {
    super();
    for (const [event, createResponse] of Object.entries(responses)) {
      const respond = (request?: unknown) => {
        const args = [asAnswer(createResponse()), typeof request === 'object' ? request : {}] as Args<
          AppEvents,
          EventName
        >;
        // Asynchronous like a real response: callers may still be setting themselves up.
        queueMicrotask(() => vent.pub(completionOf(event) as EventName, ...args));
      };
      vent.on(event as EventName, respond as () => void, this);
    }
  }

  /** Has no effect before the features have started. */
  fillContactsCache(): void {
    if (App.UserContactsController) App.UserContactsController.contacts = sampleContacts();
  }
}
