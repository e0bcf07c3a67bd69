import { DestroyRef, inject } from '@angular/core';

/**
 * Keeps a page up to date that the browser translates. The browser replaces each text with another text or a `font`
 * element, but Angular goes on changing the text that it knows.
 */
export function followTranslation(): void {
  const followed = new WeakSet<Node>();
  const observer = new MutationObserver((changes) => {
    // A followed text that returns to the page is Angular's own, not a translation.
    const added = new Set(
      changes.flatMap(({ addedNodes }) => [...addedNodes]).filter((node) => !followed.has(node)),
    );
    const translations = new Map<Node | null, ChildNode>();
    // Begins with the last change, because the translation of the next text must be known first.
    for (const { target, removedNodes, nextSibling } of changes.reverse()) {
      const [text] = removedNodes;
      const next = translations.get(nextSibling) ?? nextSibling;
      const translation = next ? next.previousSibling : target.lastChild;
      // No new node takes the place of a text that Angular removes.
      if (text instanceof Text && !text.parentNode && translation && added.has(translation)) {
        translations.set(text, translation);
        followed.add(text);
        followText(text, translation);
      }
    }
  });
  observer.observe(document.body, { childList: true, subtree: true });
  inject(DestroyRef).onDestroy(() => observer.disconnect());
}

/**
 * Keeps the text in a fragment. When Angular changes the text there, it returns to the page, to be translated anew.
 * When Angular removes the text, its translation goes, too.
 */
function followText(text: Text, translation: ChildNode): void {
  const place = document.createDocumentFragment();
  place.append(text);
  new MutationObserver((_, observer) => {
    observer.disconnect();
    if (text.parentNode === place) {
      translation.replaceWith(text);
    } else {
      translation.remove();
    }
  }).observe(place, { childList: true, characterData: true, subtree: true });
}
