import type { AnimatableProperty, EasingName, KeyBezier, Keyframe, KeyframeGroup, KeyRef } from '#animation/document';

export interface KeyOperations {
  /** Removes the key at the playhead, or adds one with the value of this moment. */
  toggleKeyAtPlayhead(layerId: string, property: AnimatableProperty): void;
  deleteKey(key: KeyRef): void;
  copyKey(key: KeyRef): Promise<void>;
  pasteKey(layerId: string, property: AnimatableProperty, key: Keyframe, time: number): void;
  duplicateKeys(keys: KeyRef | readonly KeyRef[]): void;
  deleteSelectedKeysAtPlayhead(keys: readonly KeyRef[]): void;
  togglePairedKeys(layerId: string, group: KeyframeGroup): void;

  /** Every key of the track but the last gets the curve. */
  applyCurveToTrack(
    layerId: string,
    property: AnimatableProperty,
    curve: { easing: EasingName; bezier?: KeyBezier },
  ): void;
  applyEasyEase(easing?: EasingName): void;
  easeKeys(keys: readonly KeyRef[], easing: EasingName, bezier?: KeyBezier): void;
  toggleKeyEasyEase(key: KeyRef): void;
  toggleHoldKeys(keys: KeyRef | readonly KeyRef[]): void;

  /** One step of dragging one key to a time; the final step makes the whole drag one undo step. */
  moveKey(key: KeyRef, time: number, final: boolean): void;
  /** One step of dragging keys by `delta` seconds, measured from where the drag began. */
  moveKeysBatch(keys: readonly KeyRef[], delta: number, final: boolean, duplicate?: boolean): void;
  editSelectedKey(changes: KeyChanges, final?: boolean, key?: KeyRef): void;
  endKeyDrags(restore?: boolean): void;
}

export interface KeyChanges {
  time?: number;
  value?: number;
  easing?: EasingName;
  /** null removes the key's own curve. */
  bezier?: KeyBezier | null;
}
