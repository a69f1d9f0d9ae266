import { afterEach, beforeEach, vi } from 'vitest';
import { App } from '#app/App';
import { type AppEvents, vent } from '#base/bus';
import { type ChosenFile, Upload } from '#model/files/Upload';
import * as chunkPosts from '#service/attachments/postChunk';
import { ServiceAttachment } from '#service/attachments/ServiceAttachment';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { firstRows } from '#view/afterFirstRows';
import { startUpload } from '../index';

const chunkSize = 10;

/** Advances the fake clock, and lets all promises settle. */
export const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

export const later = <T>(milliseconds: number, value: T): Promise<T> =>
  new Promise((resolve) => setTimeout(resolve, milliseconds, value));

/** The service's response to the pre-create of a file. The server guid is "s" plus the file's name. */
export function placeholderFor(fileName: string, size: number) {
  const chunks = Array.from({ length: Math.ceil(size / chunkSize) }, (_, index) => {
    const [byteStartIndex, byteEndIndex] = [index * chunkSize, Math.min(size, (index + 1) * chunkSize)];
    const uploadUri = `${fileName}/${index + 1}`;
    return {
      chunkNumber: index + 1,
      byteStartIndex,
      byteEndIndex,
      bytesSize: byteEndIndex - byteStartIndex,
      uploadUri,
    };
  });
  return { attachmentPlaceholders: [{ attachmentGuid: `s${fileName}`, fileName, chunks }] };
}

/** Adds a file whose record key is its name. Ten bytes make a chunk. */
export function addFile(name: string, size = chunkSize, fields: Partial<ChosenFile> = {}): void {
  vent.pub('add:attachment', {
    ...{ fileName: name, fileExt: '', dataFileGuid: name, signable: false },
    ...{ file: new Blob(['x'.repeat(size)]), fileSize: size, totalBytesLength: size, size: `${size} B` },
    ...fields,
  });
}

type Response = object | Promise<object>;

/** Starts the feature for each test, with fake timers, the message "m1" and a service that accepts everything. */
export function useEngine() {
  const service = {
    preCreate: vi.fn(
      (_message: string, [file]: Array<{ fileName: string; totalBytesLength: number }>): Response =>
        placeholderFor(file!.fileName, file!.totalBytesLength),
    ),
    post: vi.fn(async (_: chunkPosts.ChunkPost): Promise<chunkPosts.ChunkResponse> => ({ status: 200 })),
    remove: vi.fn((_message: string, _guid: string): Response => ({})),
    /** The stored draft, which decides after a failure. */
    read: vi.fn((_: { messageGuid: string }): Response => failure(0, 'error')),
    changeType: vi.fn((_guid: string, _type: string): Response => ({})),
    setDeadline: vi.fn((_: { attachmentGuid: string; deadline: string }): Response => ({})),
    progress: vi.fn((_guids: string[]): Response => ({ attachmentProgresses: [] })),
    /** Renews the session after 100 ms. */
    renew: vi.fn((_answer: unknown, retry: () => void) => {
      setTimeout(() => {
        App.sessionToken += '+';
        retry();
      }, 100);
    }),
  };
  let page: EventTarget;
  let stop: () => void;

  /** Turns a function that returns a response into an operation that calls back with it. */
  const operation = (respond: (...args: never[]) => Response) =>
    ((...args: unknown[]) => {
      const callback = args.pop() as (response: object) => void;
      void Promise.resolve(respond(...(args as never[]))).then(callback);
    }) as never;

  beforeEach(async () => {
    for (const mock of Object.values(service)) mock.mockReset();
    vi.spyOn(ServiceMessage, 'preCreateAttachments').mockImplementation(operation(service.preCreate));
    vi.spyOn(ServiceMessage, 'getMessage').mockImplementation(operation(service.read));
    vi.spyOn(ServiceAttachment, 'removeAttachment').mockImplementation(operation(service.remove));
    vi.spyOn(ServiceAttachment, 'updateAttachment').mockImplementation(operation(service.changeType));
    vi.spyOn(ServiceAttachment, 'updateEsignatureDeadline').mockImplementation(operation(service.setDeadline));
    vi.spyOn(ServiceAttachment, 'getAttachmentsUploadProgress').mockImplementation(operation(service.progress));
    vi.spyOn(chunkPosts, 'postChunk').mockImplementation(service.post);
    vi.spyOn(vent, 'pub');
    page = new EventTarget();
    vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
    vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page));
    Object.assign(App, {
      sessionToken: 'token',
      checkSessionExpiredAPI: service.renew,
      portalPermissionsManager: { defaultESignatureDeadline: 14, maxMessageFileSizeBytesDisplay: '100 MB' },
    });
    Object.assign(App.Globals, { route: null, currentViewingGuid: undefined });

    stop = startUpload();
    // Loading the engine takes real time.
    await firstRows();
    await vi.dynamicImportSettled();
    vi.useFakeTimers();
    Upload.initMsg('m1');
  });

  afterEach(() => {
    stop();
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  return {
    service,
    /** The addresses posted to so far, as "name/chunk number". */
    posted: () => service.post.mock.calls.map(([{ address }]) => address),
    /** The first argument of every publish of the event so far. */
    published: <Name extends keyof AppEvents>(name: Name) =>
      vi.mocked(vent.pub).mock.calls.flatMap(([event, first]) => (event === name ? [first] : [])) as Array<
        AppEvents[Name] extends [infer First, ...unknown[]] ? First : undefined
      >,
    asksBeforeLeaving(): boolean {
      const event = new Event('beforeunload', { cancelable: true });
      Object.defineProperty(event, 'returnValue', { writable: true });
      return !page.dispatchEvent(event);
    },
  };
}
