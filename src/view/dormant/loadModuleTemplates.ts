import { render } from 'lit-html';
import type { Html } from '#base/html/markup';
import { markup } from '../markup';

/** Replaces each `.K7Module` element with the template that its `template` attribute names, if that can be loaded. */
export async function loadModuleTemplates(): Promise<void> {
  await Promise.all([...document.querySelectorAll('.K7Module')].map(loadTemplate));
}

async function loadTemplate(placeholder: Element): Promise<void> {
  const name = placeholder.getAttribute('template') ?? '';
  // The file is trusted as the application's own, so the name must not lead out of the folder.
  if (!/^[\w-]+$/.test(name)) return;
  const response = await fetch(`/Module/${name}.html?t=${Date.now()}`).catch(() => undefined);
  if (!response?.ok) return;
  const drawn = document.createElement('div');
  render(markup((await response.text()) as Html), drawn);
  placeholder.replaceWith(...drawn.childNodes);
}
