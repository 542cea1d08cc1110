import type { StoreApi } from 'zustand/vanilla';
import type { GraphInput, GraphState } from './GraphState';
import type { GraphScene } from './graphSceneOf';

/** What all operations of a graph share. */
export interface GraphCore {
  store: StoreApi<GraphState>;
  /** The owner's latest values. */
  input: GraphInput;
  scene(): GraphScene;
}
