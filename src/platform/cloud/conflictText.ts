/** Why a project or design doesn't reach the cloud until the user has made a copy: its versions went apart, or it `isGone` there. */
export function conflictText(isGone = false): string {
  return isGone ? 'Удалён на другом устройстве · создайте копию' : 'Есть разные версии · создайте копию';
}
