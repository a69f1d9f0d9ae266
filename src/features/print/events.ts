import type { PrintFileRequest, PrintFileSheetRequest, PrintMessageRequest } from '#model/tracking/PrintRequest';

export type PrintCall =
  | [kind: 'print:message', request: PrintMessageRequest]
  | [kind: 'print:file', request: PrintFileRequest]
  | [kind: 'print:file:tl', request: PrintFileSheetRequest];

declare module '#base/bus' {
  interface AppEvents {
    'call:print': PrintCall;
    /** Asks whether to print the previewed file or its sheet. The choice goes out as "print:attachment:from:popup". */
    'show:print:file:popup': [isEsignature: boolean];
  }
}
