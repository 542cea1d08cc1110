import type { StoreApi } from 'zustand/vanilla';
import type { GraphInput, GraphState } from './GraphState';
import type { GraphScene } from './graphSceneOf';

/** What all operations of a graph share. */
export interface GraphCore {
  store: StoreApi<GraphState>;
  /** What the owner has at this moment. */
  readonly input: GraphInput;
  scene(): GraphScene;
}
