import type { EditableArea } from './EditableArea';

export interface ButtonTool {
  icon: string;
  run(area: EditableArea): void;
  /** Only for tools that toggle. */
  isPressed?(area: EditableArea): boolean;
}

export interface ColorTool {
  icon: string;
  /** The colour at the selection as a CSS value, if one is set. */
  currentColor(area: EditableArea): string | undefined;
  defaultColor: string;
  setColor(area: EditableArea, color: string): void;
}

const format = (icon: string, tag: string): ButtonTool => ({
  icon,
  run: (area) => area.toggleFormat(tag),
  isPressed: (area) => area.hasFormat(tag),
});

function alignment(icon: string, value: string): ButtonTool {
  const isPressed = (area: EditableArea) => area.closest('[style*="text-align"]')?.style.textAlign === value;
  return { icon, isPressed, run: (area) => area.setTextAlignment(isPressed(area) ? '' : value) };
}

function list(icon: string, tag: string, makeList: (area: EditableArea) => void): ButtonTool {
  const isPressed = (area: EditableArea) => area.closest('ul, ol')?.tagName === tag;
  return { icon, isPressed, run: (area) => (isPressed(area) ? area.removeList() : makeList(area)) };
}

/** What each tool does. `createLink` has no command of its own: the toolbar asks for the address first. */
export const tools = {
  backColor: {
    icon: 'icon-highlighter',
    currentColor: (area) => area.getFontInfo().backgroundColor,
    defaultColor: '#ffffff',
    setColor: (area, color) => area.setHighlightColor(color),
  },
  foreColor: {
    icon: 'icon-text-color',
    currentColor: (area) => area.getFontInfo().color,
    defaultColor: '#000000',
    setColor: (area, color) => area.setTextColor(color),
  },
  bold: format('icon-bold', 'B'),
  italic: format('icon-italic', 'I'),
  underline: format('icon-underline', 'U'),
  strikethrough: format('icon-strikethrough', 'DEL'),
  justifyLeft: alignment('icon-align-left', 'left'),
  justifyCenter: alignment('icon-align-center', 'center'),
  justifyRight: alignment('icon-align-right', 'right'),
  justifyFull: alignment('icon-align-justify', 'justify'),
  insertUnorderedList: list('icon-list-bulleted', 'UL', (area) => area.makeUnorderedList()),
  insertOrderedList: list('icon-list-numbered', 'OL', (area) => area.makeOrderedList()),
  indent: {
    icon: 'icon-indent',
    run: (area) => (area.closest('ul, ol') ? area.increaseListLevel() : area.increaseQuoteLevel()),
  },
  outdent: {
    icon: 'icon-outdent',
    run: (area) => (area.closest('ul, ol') ? area.decreaseListLevel() : area.decreaseQuoteLevel()),
  },
  createLink: { icon: 'icon-link' },
  unlink: { icon: 'icon-unlink', run: (area) => area.removeLink() },
  cleanFormatting: { icon: 'icon-clear-format', run: (area) => area.removeAllFormatting() },
} satisfies Record<string, ButtonTool | ColorTool | { icon: string }>;

export type ToolName = keyof typeof tools;

export const desktopTools = Object.keys(tools) as ToolName[];

export const phoneTools: ToolName[] = [
  'bold',
  'italic',
  'underline',
  'strikethrough',
  'insertUnorderedList',
  'insertOrderedList',
  'indent',
  'outdent',
  'createLink',
  'unlink',
];

/** A separator stands before each of these tools, unless it is the first. */
export const groupStarts: ToolName[] = ['bold', 'justifyLeft', 'insertUnorderedList', 'createLink'];
