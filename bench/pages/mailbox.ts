/*
 * Times how the mailbox turns a large server response into rows, and shows huge mails either in
 * the app's message viewer or in a bare frame for comparison. The sample mails and the JSON
 * response are built once while the page loads, so that making them doesn't count towards a
 * measurement. The two functions on `window` are the way in: one returns its own timings, the
 * other resolves once the mail is loaded and drawn.
 */
import { recognize } from '#features/mailbox/mail/mailRow';
import { outlook } from '#features/mailbox/mail/outlook';
import type { MailBody } from '#model/mail/BasicMail';
import { createIFrameMessageViewer } from '#widgets/message-body/IFrameMessageViewer';

declare global {
  interface Window {
    /** Milliseconds for parsing a page of large mails, and for building its rows. */
    timePagePass(): { parse: number; pass: number };
    showMail(name: keyof typeof mails, kind: 'viewer' | 'bare'): Promise<void>;
  }
}

const article = `<tr><td style="padding: 16px; border-bottom: 1px solid #dddddd; font: 15px Georgia, serif">
<b>New berths</b><br>Twelve more from April, six of them with power. The harbour master takes names from Monday on, and
asks for patience. <a href="https://harbour.example/post?article=12&amp;from=mail">Read on</a></td></tr>`;
/**
 * `repeat` drops the fraction of its count, so the articles stay whole and the rows come to at
 * most `bytes` characters, less than one article short of it.
 */
const newsletter = (bytes: number) =>
  `<style>td { color: #222 }</style><table width="600">${article.repeat(bytes / article.length)}</table>`;

const picture =
  '<p><img width="3000" height="20" src="data:image/gif;base64,R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs=">';
/** With dashes, as most texts have them: browsers copy plain Latin letters far faster. */
const tracks = 'The parcel – no. 4711 – has left the harbour: https://harbour.example/parcels/4711?from=mail#today\n';

const mails = {
  newsletter: { content: newsletter(500_000), isHtml: true },
  'wide pictures': { content: picture.repeat(5000), isHtml: true },
  addresses: { content: tracks.repeat(10_000), isHtml: false },
} satisfies Record<string, MailBody>;

/**
 * A hundred mails of about 100,000 characters each, so some 10 million characters to parse.
 */
const answer = JSON.stringify(
  Array.from({ length: 100 }, (_, id) => ({
    id: `${id}`,
    body: { contentType: 'html', content: newsletter(100_000) },
  })),
);

window.timePagePass = () => {
  const start = performance.now();
  const mails: object[] = JSON.parse(answer);
  const parsed = performance.now();
  // The rows are thrown away, as only the time for making them counts.
  for (const mail of mails) recognize(outlook.toMail(mail)!, outlook, { penCode: 'acme', penGuid: '' });
  return { parse: parsed - start, pass: performance.now() - parsed };
};

/** The content policy refuses a plain string as `srcdoc`. */
function bareFrame(html: string): HTMLIFrameElement {
  const src = URL.createObjectURL(new Blob([`<!doctype html>${html}`], { type: 'text/html' }));
  // Without `allow-scripts` the sandbox runs no scripts of the mail, while `allow-same-origin`
  // lets the frame keep its origin.
  return Object.assign(document.createElement('iframe'), { sandbox: 'allow-same-origin', src });
}

window.showMail = async (name, kind) => {
  const container = document.createElement('div');
  // This removes the mail shown before, so that it takes no part in the next layout.
  document.body.replaceChildren(container);
  if (kind === 'viewer') createIFrameMessageViewer(mails[name], container, { title: name });
  else container.append(bareFrame(mails[name].content));
  // Nothing is awaited between adding the frame and listening to it. A load event missed here
  // would leave the promise pending for good.
  await new Promise((loaded) => container.querySelector('iframe')!.addEventListener('load', loaded));
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
};
