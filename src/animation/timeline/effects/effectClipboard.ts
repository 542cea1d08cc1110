import { createStore } from 'zustand/vanilla';
import type { LayerEffect } from '#animation/document';

/** The effects that were copied last, for all layers and projects. */
export const effectClipboard = createStore<readonly LayerEffect[]>(() => []);
