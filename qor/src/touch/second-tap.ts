/** Slow fingers take that long. Nobody has read by then what a tap has opened. */
const DOUBLE_TAP = 500;
/** Fingers don't hit the same point twice. */
const NEAR = 24;

/**
 * Ignores the second tap of a double one where the first has changed what lies under the finger: it would answer a
 * dialog that has just opened, or press what lay below one that has closed.
 */
export function ignoreSecondTaps(document: Document): void {
  let last: MouseEvent | undefined;
  document.addEventListener(
    'click',
    (click) => {
      // Keys and programs press where they mean to.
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
