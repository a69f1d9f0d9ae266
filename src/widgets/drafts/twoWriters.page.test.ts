import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Html } from '#base/html/markup';
import type { MessageRecord } from '#service/messages/MessageRecord';
import { messageSearch } from '#service/messages/messageSearch';
import { ServiceMessage } from '#service/messages/ServiceMessage';
import { failure } from '#service/transport/answer';
import { DraftQueue } from './DraftQueue';
import type { SaveMessageRequest } from './SaveMessageRequest';

const requestOf = (body: string): SaveMessageRequest => ({
  messageGuid: 'd1',
  subject: 'Clocks',
  recipients: { to: ['a'], cc: [], bcc: [] },
  body,
  bodyFormat: 'HTML',
  options: { allowReply: true, fyeoType: 'disabled' },
});

let stored: MessageRecord;
/** Requests that are on their way, or whose answers are. */
let line: Array<() => void>;
let random: () => number;
let losses: number;
/** Milliseconds by which the service's clock is ahead of the pages'. */
let lead: number;

function store({ subject, recipients, body }: SaveMessageRequest): void {
  const date = new Date(Math.max(Date.parse(stored.date) + 1, Date.now() + lead)).toISOString();
  const to = recipients.to.map((email) => ({ email }));
  stored = { ...stored, subject, to, body: body as Html, date } as MessageRecord;
}

const pick = <T>(from: readonly T[]): T => from[Math.floor(random() * from.length)]!;

beforeEach(() => {
  line = [];
  lead = 0;
  vi.spyOn(ServiceMessage, 'getMessage').mockImplementation((_, callback) => {
    line.push(() => {
      const answer = structuredClone(stored);
      line.push(() => callback?.(answer, {}));
    });
    return new AbortController();
  });
  vi.spyOn(ServiceMessage, 'saveMessage').mockImplementation((draft, callback) => {
    line.push(() => {
      const luck = random();
      if (luck >= losses / 2) store(draft as SaveMessageRequest);
      line.push(() => callback?.(luck < losses ? failure(0, 'error') : {}, {}));
    });
    return new AbortController();
  });
  vi.spyOn(messageSearch, 'searchMessagesSingle').mockImplementation((_, callback) => {
    callback?.({ results: [] } as never, {});
    return new AbortController();
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Requests and answers arrive in any order. */
async function deliver(most = Number.POSITIVE_INFINITY): Promise<void> {
  // more turns than the steps between two requests take
  const settle = async () => {
    for (let turn = 0; turn < 50; turn++) await undefined;
  };
  await settle();
  for (let count = 0; count < most && line.length > 0; count++) {
    line.splice(Math.floor(random() * line.length), 1)[0]!();
    await settle();
  }
}

class Writer {
  here = requestOf(`${stored.body}`);
  readonly queue = new DraftQueue(() => this.here, stored);

  constructor() {
    this.queue.show = (merged) => {
      this.here = merged;
    };
  }

  /** Adds a sentence to a paragraph, or a paragraph, at a place of this writer's liking. */
  write(sentence: string): void {
    const paragraphs = this.here.body.match(/<p>.*?<\/p>/g) ?? [];
    const place = Math.floor(random() * paragraphs.length);
    if (random() < 0.5) paragraphs[place] = paragraphs[place]!.replace('</p>', ` ${sentence}</p>`);
    else paragraphs.splice(place + 1, 0, `<p>${sentence}</p>`);
    this.here = { ...this.here, body: paragraphs.join('') };
  }

  /** Writes on at the end of a paragraph. */
  type(part: string, place: number): void {
    let index = 0;
    const body = this.here.body.replace(/<\/p>/g, (end) => (index++ === place ? part + end : end));
    this.here = { ...this.here, body };
  }
}

const words = ['the', 'clock', 'and', 'a', 'bell', 'see', 'you', 'on', 'Monday'];

const someWords = () => `${pick(words)} ${pick(words)}`;

/** Every day is another one, and the same each time. */
function beginDay(seed: number): void {
  let state = seed * 7919;
  random = () => {
    state = (state * 1103515245 + 12345) & 0x7fffffff;
    return state / 0x7fffffff;
  };
  stored = { guid: 'd1', status: 'Draft', date: '2026-01-01T00:00:00Z', cc: [], bcc: [] } as unknown as MessageRecord;
  store(requestOf('<p>Dear all,</p><p>Regards</p>'));
}

/** The line works again, and each page looks at the draft until nothing is left to merge. */
async function endDay(writers: readonly Writer[]): Promise<void> {
  await deliver();
  losses = 0;
  for (let round = 0; round < 3; round++)
    for (const { queue } of writers) {
      void queue.save();
      await deliver();
    }
}

/** Returns how often each sentence stands in the letter at the end of the day. */
async function spendDay(seed: number, isTogether: boolean): Promise<number[]> {
  beginDay(seed);
  const writers = [new Writer(), new Writer()];
  const marks: string[] = [];
  for (let step = 0; step < 60; step++) {
    const writer = pick(writers);
    if (random() < 0.6) {
      const mark = `mark${step}.`;
      marks.push(mark);
      writer.write(`${someWords()} ${mark} ${someWords()}`);
    } else
      for (const one of isTogether ? writers : [writer]) {
        void one.queue.save();
        // a window that gets the focus looks at once, when the save of another one may still be on its way
        if (random() < 0.3) void one.queue.catchUp();
      }
    await deliver();
  }
  await endDay(writers);
  return marks.map((mark) => `${stored.body}`.split(mark).length - 1);
}

it.each([
  ['in turn', false, 0],
  ['in turn, while a quarter of the answers are lost', false, 0.25],
  ['at the same time', true, 0],
  ['at the same time, while a quarter of the answers are lost', true, 0.25],
])('keeps each sentence of two people who save one draft %s', async (_, isTogether, rate) => {
  const copies: number[] = [];
  for (let seed = 1; seed <= 40; seed++) {
    losses = rate;
    copies.push(...(await spendDay(seed, isTogether)));
  }
  expect([Math.min(...copies), Math.max(...copies)]).toEqual([1, expect.toSatisfy((most) => most <= 2)]);
  expect(copies.filter((count) => count > 1).length / copies.length).toBeLessThan(0.005);
});

it.each([0, 0.25])(
  'changes no word of somebody who writes alone, and takes some back, if %d of the answers are lost',
  async (rate) => {
    for (let seed = 1; seed <= 40; seed++) {
      losses = rate;
      beginDay(seed);
      const writer = new Writer();
      const texts = [writer.here.body];
      for (let step = 0; step < 20; step++) {
        const luck = random();
        if (luck < 0.5) writer.write(someWords());
        else writer.here = requestOf(pick(texts).replace(luck < 0.7 ? 'Dear' : '-', '<b>$&</b>'));
        texts.push(writer.here.body);
        void writer.queue.save();
        await deliver();
        expect(writer.here.body).toBe(texts.at(-1));
      }
    }
  },
);

it.each([0, 0.25])(
  'keeps what two people type at the same time, also if a word is saved half, if %d of the answers are lost',
  async (rate) => {
    const texts = ['Boss', 'Assistant'].map((name) => [1, 2, 3, 4, 5].map((turn) => ` ${name} ${turn}.`).join(''));
    for (let seed = 1; seed <= 40; seed++) {
      losses = rate;
      beginDay(seed);
      const writers = [new Writer(), new Writer()];
      const left = [...texts];
      while (left.some(Boolean)) {
        const place = pick([0, 1]);
        const writer = writers[place]!;
        const luck = random();
        if (luck < 0.7) {
          const count = 1 + Math.floor(random() * 6);
          writer.type(left[place]!.slice(0, count), place);
          left[place] = left[place]!.slice(count);
        } else void (luck < 0.9 ? writer.queue.save(true) : writer.queue.catchUp());
        await deliver(Math.floor(random() * 3));
      }
      await endDay(writers);
      expect(stored.body).toBe(`<p>Dear all,${texts[0]}</p><p>Regards${texts[1]}</p>`);
    }
  },
);

it('shows two people what is stored in the end if one removes what the other has just written', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  for (let seed = 1; seed <= 40; seed++) {
    losses = 0;
    beginDay(seed);
    const writers = [new Writer(), new Writer()] as const;
    writers[0].type(' we meet on Monday.', 0);
    await endDay(writers);
    writers[1].here = requestOf('<p>Dear all,</p><p>Regards</p>');
    for (let step = 0; step < 40; step++) {
      // at first, saves may still cross each other
      vi.setSystemTime(Date.now() + random() * (step < 30 ? 9_000 : 60_000));
      const { queue } = pick(writers);
      void (queue.isChanged ? queue.save() : queue.catchUp());
      await deliver();
    }
    expect(writers.map(({ here }) => here.body)).toEqual([stored.body, stored.body]);
  }
});

const minute = 60_000;

const shownOn = ({ here }: Writer) => [here.body, here.recipients.to];

it.each([0, 90 * minute, -90 * minute])(
  'shows one person on two devices, which sleep in turn, their own letter if the clocks differ by %d ms',
  async (difference) => {
    vi.useFakeTimers({ toFake: ['Date'] });
    lead = difference;
    losses = 0;
    for (let seed = 1; seed <= 40; seed++) {
      vi.setSystemTime('2026-03-01T08:00:00Z');
      beginDay(seed);
      const devices = [new Writer(), new Writer()];
      let letter = shownOn(devices[0]!);
      const known = [devices[0]!.here.body];
      for (let step = 0; step < 20; step++) {
        const device = pick(devices);
        void device.queue.save();
        await deliver();
        expect(shownOn(device)).toEqual(letter);
        for (let count = pick([1, 2]); count > 0; count--) {
          if (random() < 0.5) device.write(`${someWords()}.`);
          // as who deletes what they have just written
          else device.here = { ...device.here, body: pick(known.slice(-4)) };
          const to = pick([['a'], ['a', 'b']]);
          device.here = { ...device.here, recipients: { ...device.here.recipients, to } };
          known.push(device.here.body);
          void device.queue.save(true);
          await deliver();
          vi.setSystemTime(Date.now() + 5000);
        }
        letter = shownOn(device);
        vi.setSystemTime(Date.now() + minute + random() * 100 * minute);
      }
    }
  },
);
