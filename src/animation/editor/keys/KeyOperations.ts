import type { AnimatableProperty, EasingName, KeyBezier, KeyframeGroup, KeyRef } from '#animation/document';
import type { CopiedKey } from '../EditorState';

export interface KeyOperations {
  /** Removes the key at the playhead, or adds one with the value of this moment. */
  toggleKeyAtPlayhead(layerId: string, property: AnimatableProperty): void;
  /** Gives a property its first key, or takes all its keys and keeps the value of this moment. */
  toggleAnimation(layerId: string, property: AnimatableProperty): void;
  deleteKeys(keys: readonly KeyRef[]): void;
  copyKey(key: KeyRef): Promise<void>;
  /** The first of them comes to `time`, the others keep their distance. */
  pasteKeys(layerId: string, copied: readonly CopiedKey[], time: number): void;
  duplicateKeys(keys: readonly KeyRef[]): void;
  togglePairedKeys(layerId: string, group: KeyframeGroup): void;

  applyEasyEase(easing?: EasingName): void;
  easeKeys(keys: readonly KeyRef[], easing: EasingName, bezier?: KeyBezier): void;
  toggleKeyEasyEase(key: KeyRef): void;
  toggleHoldKeys(keys: readonly KeyRef[]): void;

  /** One step of dragging keys, or copies of them, by `delta` seconds since the drag began; the final one makes it one undo step. */
  moveKeys(keys: readonly KeyRef[], delta: number, final: boolean, duplicate?: boolean): void;
  endKeyDrag(restore?: boolean): void;
}
