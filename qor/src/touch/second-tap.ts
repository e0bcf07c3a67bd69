/** In milliseconds. In this time no customer has read a dialog that the first tap has opened. */
const DOUBLE_TAP = 500;
/** In pixels, because a finger doesn't hit the same point twice. */
const NEAR = 24;

/**
 * Ignores the second tap of a double tap if the first one has opened or closed something under the finger. It would
 * answer a dialog that has just opened, or press a button behind one that has closed.
 */
export function ignoreSecondTaps(document: Document): void {
  let last: MouseEvent | undefined;
  document.addEventListener(
    'click',
    (click) => {
      // Clicks by keyboard and by code have no `detail`.
      if (!click.detail) {
        return;
      }
      const isSecond =
        last &&
        click.timeStamp - last.timeStamp < DOUBLE_TAP &&
        Math.hypot(click.clientX - last.clientX, click.clientY - last.clientY) < NEAR &&
        !isStillThere(last);
      if (isSecond) {
        click.stopPropagation();
        click.preventDefault();
      }
      last = click;
    },
    true,
  );
}

function isStillThere({ target, clientX, clientY }: MouseEvent): boolean {
  const [tapped, shown] = [target as Node, document.elementFromPoint(clientX, clientY)];
  return Boolean(shown && (tapped.contains(shown) || shown.contains(tapped)));
}
