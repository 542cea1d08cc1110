/** CSS in which each colour that has another one for dark screens is the one for light screens. */
export function withLightColors(css: string): string {
  const open: { readonly isChoice: boolean; isLeftOut: boolean }[] = [];
  let kept = '';
  for (const part of css.split(/(light-dark\(|[(),])/i)) {
    const around = open.at(-1);
    const isLeftOut = around?.isLeftOut ?? false;
    const isChoice = part.length > 1 && part.endsWith('(');
    if (part === ')') open.pop();
    else if (part.endsWith('(')) open.push({ isChoice, isLeftOut });
    if (around?.isChoice && part === ',') around.isLeftOut = true;
    else if (!isLeftOut && !isChoice && !(around?.isChoice && part === ')')) kept += part;
  }
  return kept;
}
