// Browsers of any age have to read this.
{
  const script = document.scripts[0];
  const lookBehind = '(?<!a)';
  let needed;
  try {
    // The studio's scripts can't be read without the one, nor its styles without the other.
    if (!RegExp(lookBehind) || !CSS.supports('height: 1dvh')) needed = 'data-refusal';
    else if (
      !('with' in [] && 'toSorted' in [] && 'toReversed' in [] && 'toSpliced' in []) ||
      !('Segmenter' in Intl && 'any' in AbortSignal && 'checkVisibility' in script) ||
      !('requestVideoFrameCallback' in HTMLVideoElement.prototype)
    )
      needed = 'data-missing';
  } catch (_) {
    needed = 'data-refusal';
  }
  if (needed) document.write('<script src="', String(script.getAttribute(needed)), '"></', 'script>');
}
