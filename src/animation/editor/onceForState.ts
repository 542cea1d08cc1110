import type { AnimationEditorState } from './AnimationEditorState';

/** Works something out once for each state, however often drawing, hovering and pressing ask for it. */
export function onceForState<Answer extends object>(
  work: (state: AnimationEditorState) => Answer | null,
): (state: AnimationEditorState) => Answer | null {
  const answers = new WeakMap<AnimationEditorState, Answer | null>();
  return (state) => {
    const known = answers.get(state);
    if (known !== undefined) return known;
    const answer = work(state);
    answers.set(state, answer);
    return answer;
  };
}
