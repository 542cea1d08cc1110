import { vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AnimationProject } from '#animation/document';
import { serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import type { DesignDocument } from '../designs/DesignDocument';
import { DesignEditorShell } from '../shell/DesignEditorShell';
import type { DesignShellHost } from '../shell/DesignShellState';

/** Saving and drawing take long on a machine that is busy with something else. */
export const patiently = 25_000;

/** A design with one red card on a frame. */
export async function designBytes(): Promise<Uint8Array> {
  const graph = new SceneGraph();
  const [{ id }] = graph.getPages();
  const frame = graph.createNode('FRAME', id, { name: 'Экран', width: 200, height: 100, fills: [solid(1, 1, 1)] });
  graph.createNode('RECTANGLE', frame.id, {
    name: 'Карточка',
    x: 20,
    y: 20,
    width: 60,
    height: 40,
    fills: [solid(1, 0, 0)],
  });
  return serializeDesign(graph);
}

/** The editor as on a desktop, with the layers beside the canvas. */
export async function openDesignShell(change: Partial<DesignShellHost> = {}) {
  await page.viewport(1200, 800);
  const host = {
    document: { id: 'a', title: 'Лого', createdAt: '', updatedAt: '', bytes: await designBytes() },
    isCurrent: () => true,
    onSave: vi.fn(async (_: Uint8Array, title: string) => title),
    onAnimate: vi.fn(async (_: AnimationProject) => {}),
    onClose: vi.fn(),
    registerFlush: vi.fn(),
    notify: vi.fn(),
  };
  const { rerender } = await render(<DesignEditorShell {...host} {...change} />);
  /** Shows what another window has made of it. */
  const follow = (document: DesignDocument) =>
    rerender(<DesignEditorShell {...host} {...change} document={document} />);
  return { ...host, follow };
}

export const button = (name: string) => page.getByRole('button', { name, exact: true });

export const designTitle = page.getByRole('textbox', { name: 'Название дизайна' });
