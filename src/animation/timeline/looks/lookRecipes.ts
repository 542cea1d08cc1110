/*
 * Describes each transition as a function from what a layer shows at both ends to the `from` and
 * `to` values of its properties and of one effect. No keys are written here: `withRecipeKeys`
 * calls `changes`, clamps the numbers and sets the keys. Recipes that bring a layer in end at its
 * `end` values, and those that take it out begin at its `start` values, so the transition meets
 * the layer's own look on that side.
 */
import type { KeyBezier, Layer } from '#animation/document';
import { clamp } from '#basics';
import type { EffectChange, LookRecipe, ValueChange } from './LookRecipe';

/**
 * Covers most of the way at once and then settles, for what arrives.
 */
const decelerate: KeyBezier = [0.16, 1, 0.3, 1];
/**
 * Barely moves at first and is fastest at the end, for what leaves.
 */
const accelerate: KeyBezier = [0.7, 0, 0.84, 0];
const standard: KeyBezier = [0.4, 0, 0.2, 1];
/**
 * Both control points lie on the diagonal, so the sweep keeps one speed.
 */
const straight: KeyBezier = [0, 0, 1, 1];

/** The recipes in the order of their buttons. */
export const lookRecipes: readonly LookRecipe[] = [
  {
    id: 'blur-in',
    label: 'Появление из размытия',
    description: 'Плавное проявление готового элемента с размытия.',
    // `before: 0` keeps the layer hidden ahead of its first key; without it the resting opacity
    // would show until the transition begins.
    changes: ({ end, endBlur, strength }) => ({
      layer: { opacity: { from: 0, to: end.opacity, curve: decelerate, before: 0 } },
      effect: blurChange(blurred(endBlur, strength), endBlur, decelerate),
    }),
  },
  {
    id: 'blur-out',
    label: 'Уход в размытие',
    description: 'Элемент размывается и растворяется.',
    changes: ({ start, startBlur, strength }) => ({
      layer: { opacity: { from: start.opacity, to: 0, curve: accelerate } },
      effect: blurChange(startBlur, blurred(startBlur, strength), accelerate),
    }),
  },
  {
    id: 'zoom-through',
    label: 'Пролёт сквозь элемент',
    description: 'Приближение с ускорением, размытием и исчезновением.',
    // Strength 1 makes the layer 7 times as large and strength 2 makes it 13 times, before the
    // limits of the property are applied.
    changes: ({ start, startBlur, strength }) => ({
      layer: {
        scaleX: { from: start.scaleX, to: start.scaleX * (1 + 6 * strength), curve: accelerate },
        scaleY: { from: start.scaleY, to: start.scaleY * (1 + 6 * strength), curve: accelerate },
        opacity: { from: start.opacity, to: 0, curve: accelerate },
      },
      effect: blurChange(startBlur, blurred(startBlur, strength), accelerate),
    }),
  },
  {
    id: 'capsule-expand',
    label: 'Капсула → карточка',
    description: 'Раскрытие готовой карточки из компактной капсулы.',
    roundedOnly: true,
    // The box is spread last, so its width and height replace those of the pose, while the corner
    // radius still comes from the pose.
    changes: ({ end, endBox, strength }) => {
      const card = { ...end, ...endBox };
      return { layer: boxChange(capsuleOf(card, strength), card) };
    },
  },
  {
    id: 'capsule-collapse',
    label: 'Карточка → капсула',
    description: 'Сжатие карточки в компактную капсулу.',
    roundedOnly: true,
    changes: ({ start, startBox, strength }) => {
      const card = { ...start, ...startBox };
      return { layer: boxChange(card, capsuleOf(card, strength)) };
    },
  },
  {
    id: 'light-sweep',
    label: 'Проходящий блик',
    description: 'Мягкий блик проходит по видимым частям элемента.',
    // Intensity has equal ends, so it stays level while the sweep passes; its keys carry the
    // strength.
    changes: ({ strength }) => ({
      effect: {
        type: 'light-sweep',
        unseen: { progress: -100 },
        values: {
          progress: { from: -100, to: 200, curve: straight },
          intensity: { from: 60 * strength, to: 60 * strength, curve: standard },
        },
      },
    }),
  },
  {
    id: 'smooth-slide',
    label: 'Плавный подъём',
    description: 'Элемент появляется снизу с мягким замедлением.',
    // With a height of 200 and strength 1, `y` begins 70 above its final value.
    changes: ({ end, endBox, strength }) => ({
      layer: {
        y: { from: end.y + 0.35 * endBox.height * strength, to: end.y, curve: decelerate },
        opacity: { from: 0, to: end.opacity, curve: decelerate, before: 0 },
      },
    }),
  },
];

/**
 * Adds to the blur that is already there: 10 at strength 1 gives 34, while 50 would give 74 and
 * stops at 64.
 */
function blurred(radius: number, strength: number): number {
  return clamp(radius + 24 * strength, 0, 64);
}

function blurChange(from: number, to: number, curve: KeyBezier): EffectChange {
  return { type: 'blur', unseen: { radius: 0 }, values: { radius: { from, to, curve } } };
}

type CornerBox = Pick<Layer, 'width' | 'height' | 'cornerRadius'>;

/**
 * A 400 by 200 card at strength 1 becomes 208 by 72 with radius 36; at strength 0.5 it becomes 304
 * by 136 with radius 68.
 */
function capsuleOf({ width, height }: Layer, strength: number): CornerBox {
  // Above 1 the share would carry the sides past the capsule's shape, so strengths from 1 to 2
  // give the same capsule.
  const share = Math.min(1, strength);
  // The `min` keeps a flat card from growing: at 400 by 50 the height stays 50 instead of rising
  // to 72.
  const capsule = {
    width: width * (1 - 0.48 * share),
    height: height + (Math.min(height, 0.18 * width) - height) * share,
  };
  return { ...capsule, cornerRadius: Math.min(capsule.width, capsule.height) / 2 };
}

function boxChange(from: CornerBox, to: CornerBox): Record<keyof CornerBox, ValueChange> {
  const change = (side: keyof CornerBox) => ({ from: from[side], to: to[side], curve: standard });
  return { width: change('width'), height: change('height'), cornerRadius: change('cornerRadius') };
}
