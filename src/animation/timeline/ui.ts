import './texts';

export { ColorField } from './colors/ColorField';
export { EasingCurveEditor } from './curves/EasingCurveEditor';
export { KeyframeDock } from './dock/KeyframeDock';
export { EffectsPanel } from './effects/EffectsPanel';
export type { EffectsPanelProps } from './effects/EffectsPanelProps';
export { GradientEditor } from './gradients/GradientEditor';
export { KeyframeGraphEditor } from './graph/KeyframeGraphEditor';
export { CommitNumberInput } from './numbers/CommitNumberInput';
export { EffectNumberInput } from './numbers/EffectNumberInput';
export { JellySlider } from './numbers/JellySlider';
export { TimelineNumberInput } from './numbers/TimelineNumberInput';
export { useTypedNumber } from './numbers/useTypedNumber';
export { ValueAdjustPad } from './pad/ValueAdjustPad';
export { TimelinePanel } from './panel/TimelinePanel';
export type {
  LayerAction,
  TimelineCollaboration,
  TimelinePanelProps,
  TimelineParticipant,
} from './panel/TimelinePanelProps';
export type { TimeSource } from './panel/TimeSource';
