/*
 * Sets off poker terms in notes through ProseMirror decorations, which leave the document itself
 * unchanged. A table of phrases with ready patterns is made once, when the module loads; a walk
 * over the text nodes tries the patterns and turns first mentions into inline decorations. The
 * editor extension keeps the resulting set as plugin state, from which the view reads it.
 */
import type { Node } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';
import { Extension } from '@tiptap/react';
import { GLOSSARY } from '../../../study/glossary/glossary';
import { SOLVER_PHRASE_GROUPS } from '../../widgets';

type HighlightPhrase = { phrase: string; type: string; id: string; pattern: RegExp };

/** A coach who writes "dry" means the board. A player may mean anything. */
const EVERYDAY_WORDS = new Set(['wet', 'dry', 'dynamic', 'static', 'monotone', 'rainbow', 'coordinated', 'shallow']);

/** The terms that notes explain, longest first. */
export const NOTES_HIGHLIGHT_PHRASES: readonly HighlightPhrase[] = [
  ...SOLVER_PHRASE_GROUPS.flatMap(({ type, phrases }) =>
    phrases.filter(phrase => !EVERYDAY_WORDS.has(phrase)).map(phrase => ({ phrase, type, id: type as string })),
  ),
  ...[...GLOSSARY].flatMap(([slug, { name, aliases = [] }]) =>
    [name, ...aliases].map(phrase => ({ phrase, type: 'glossary', id: slug })),
  ),
]
  .sort((a, b) => b.phrase.length - a.phrase.length)
  .map(entry => ({ ...entry, pattern: new RegExp(`\\b${entry.phrase.replace(/[^\w\s]/g, '\\$&')}\\b`, 'i') }));

/** Marks each term where the document mentions it first. */
export function highlightSolverTerms(document: Node): DecorationSet {
  // Holds matched text in lower case. A phrase that is both a solver phrase and a glossary name is
  // marked once, as the solver phrase, because that entry comes earlier and the sort keeps equal
  // lengths in order.
  const marked = new Set<string>();
  const marks: Decoration[] = [];
  document.descendants((node, start) => {
    if (!node.text) return;
    for (const { pattern, type, id } of NOTES_HIGHLIGHT_PHRASES) {
      // The patterns have no `g` flag, so `exec` keeps no position between calls and they can be
      // shared by all nodes.
      const match = pattern.exec(node.text);
      const term = match?.[0].toLowerCase();
      if (!match || !term || marked.has(term)) continue;
      marked.add(term);
      // `start` is the position of the text node: a five-letter term at index 4 of a node at 1
      // covers 5 to 10.
      const from = start + match.index;
      const attributes = { class: 'solver-highlight', 'data-highlight-type': type, 'data-highlight-id': id };
      marks.push(Decoration.inline(from, from + term.length, attributes));
    }
  });
  return DecorationSet.create(document, marks);
}

/** Shown while notes are read and written, never stored. */
export const SolverHighlight = Extension.create({
  name: 'solverHighlight',
  addProseMirrorPlugins() {
    const key = new PluginKey<DecorationSet>('solverHighlight');
    return [
      new Plugin<DecorationSet>({
        key,
        state: {
          init: (_config, { doc }) => highlightSolverTerms(doc),
          // A moved selection keeps the known set. After an edit the whole document is searched
          // again, since a term typed further up takes the mark from its later mention.
          apply: ({ docChanged, doc }, known) => (docChanged ? highlightSolverTerms(doc) : known),
        },
        props: { decorations: state => key.getState(state) },
      }),
    ];
  },
});
