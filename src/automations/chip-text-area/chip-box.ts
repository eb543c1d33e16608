import { closeHistory, history, redo, undo } from 'prosemirror-history';
import { keymap } from 'prosemirror-keymap';
import { Fragment, type Node, Slice } from 'prosemirror-model';
import { type Command, EditorState, Selection } from 'prosemirror-state';
import { EditorView, type NodeView } from 'prosemirror-view';
import { translate } from '~/core/translation/translation-service';
import { chipSchema, placeholderOf } from './chip-schema';
import { type ChipTextAreaBody, chipsIn, type PlaceholderChip } from './placeholder-chip';
import { inlineOfMarkup, inlineOfText, parseStored, serializeStored } from './stored-text';

const breakLine: Command = (state, dispatch) => {
  dispatch?.(state.tr.replaceSelectionWith(chipSchema.nodes.lineBreak.create()).scrollIntoView());
  return true;
};

const deleteSelection: Command = (state, dispatch) => {
  if (state.selection.empty) return false;
  dispatch?.(state.tr.deleteSelection());
  return true;
};

/** Moves the caret to the start of the line. Right after a click, the editor would undo the browser's own jump. */
const toLineStart: Command = (state, dispatch, view) => {
  const selection = getSelection();
  selection?.modify('move', 'backward', 'lineboundary');
  if (!view || !selection?.focusNode) return false;
  const start = state.doc.resolve(view.posAtDOM(selection.focusNode, selection.focusOffset));
  dispatch?.(state.tr.setSelection(Selection.near(start)).scrollIntoView());
  return true;
};

const KEYS = {
  Enter: breakLine,
  'Shift-Enter': breakLine,
  Backspace: deleteSelection,
  Delete: deleteSelection,
  Home: toLineStart,
  'Mod-z': undo,
  'Mod-y': redo,
  'Shift-Mod-z': redo,
};

/** Chips with names up to this length stay on one line. */
const UNBROKEN = 30;

export interface ChipBoxOwner {
  readonly: boolean;
  applyFormatting: () => boolean;
  /** Called for the person's changes, but never for a change by `show`. */
  changed: (value: string) => void;
}

/** The editable area of a `vesk-chip-text-area`. */
export class ChipBox {
  private readonly view: EditorView;
  private chips: readonly PlaceholderChip[] = [];
  /** The value that was last shown or reported. */
  private value = '';

  constructor(
    element: HTMLElement,
    private readonly owner: ChipBoxOwner,
  ) {
    this.view = new EditorView(
      { mount: element },
      {
        state: stateOf(parseStored('')),
        editable: () => !owner.readonly,
        nodeViews: { chip: (chip, _view, position) => this.drawChip(chip, position) },
        markViews: { link: (link) => ({ dom: drawLink(String(link.attrs['href'])) }) },
        handlePaste: (_view, event) => this.paste(event.clipboardData),
        handleDrop: (_view, event) => !!event.dataTransfer?.files.length,
        handleDOMEvents: {
          // Breaks lines for phone keyboards, which do not say which key was pressed.
          beforeinput: (view, event) => {
            if (!/^insert(Paragraph|LineBreak)$/.test(event.inputType) || !event.cancelable) return false;
            event.preventDefault();
            return breakLine(view.state, view.dispatch);
          },
        },
        dispatchTransaction: (change) => {
          this.view.updateState(this.view.state.apply(change));
          if (change.docChanged && change.getMeta('addToHistory') !== false) this.report();
        },
      },
    );
  }

  /** Shows a value. If it comes from this box, text, caret and undo stay as they are. */
  show({ content, chips }: ChipTextAreaBody): void {
    const hasNewChips = chips !== this.chips;
    this.chips = chips;
    if (content !== this.value) {
      this.value = content;
      this.view.updateState(stateOf(parseStored(content, chips)));
    } else if (hasNewChips && !this.view.composing) {
      this.drawPlaceholders();
    }
  }

  /** Inserts a chip where the caret was last, or else at the end. */
  insert(chip: PlaceholderChip): void {
    this.view.dispatch(
      closeHistory(this.view.state.tr).replaceSelectionWith(chipSchema.nodes.chip.create(chip)),
    );
    this.view.focus();
  }

  focus(): void {
    this.view.focus();
  }

  destroy(): void {
    this.view.destroy();
  }

  private report(): void {
    const value = serializeStored(this.view.state.doc);
    if (value === this.value) return;
    this.value = value;
    this.owner.changed(value);
  }

  /** Draws known placeholders as chips. A chip whose step is gone becomes text, for the person to see and replace. */
  private drawPlaceholders(): void {
    const change = this.view.state.tr.setMeta('addToHistory', false);
    change.doc.descendants((node, start) => {
      const place = (offset: number) => change.mapping.map(start + offset);
      if (
        node.type === chipSchema.nodes.chip &&
        !this.chips.some(({ value }) => value === node.attrs['value'])
      )
        change.replaceWith(place(0), place(node.nodeSize), chipSchema.text(placeholderOf(node), node.marks));
      for (const { chip, from, to } of chipsIn(node.text ?? '', this.chips)) {
        change.replaceWith(place(from), place(to), chipSchema.nodes.chip.create(chip, null, node.marks));
      }
    });
    if (change.docChanged) this.view.dispatch(change);
  }

  private paste(clipboard: DataTransfer | null): boolean {
    const markup = this.owner.applyFormatting() && clipboard?.getData('text/html');
    const pieces = markup
      ? inlineOfMarkup(markup, this.chips)
      : inlineOfText(clipboard?.getData('text/plain') ?? '', this.chips);
    if (pieces.length) {
      const slice = new Slice(Fragment.fromArray(pieces), 0, 0);
      this.view.dispatch(this.view.state.tr.replaceSelection(slice).scrollIntoView());
    }
    return true;
  }

  private drawChip(chip: Node, position: () => number | undefined): NodeView {
    const name = String(chip.attrs['text']);
    const className = name.length > UNBROKEN ? 'chip' : 'chip short';
    const dom = Object.assign(document.createElement('span'), { className, textContent: name });
    if (this.owner.readonly) return { dom };
    // Not reached by Tab: with the keyboard, a chip is removed like a letter.
    const remove = Object.assign(document.createElement('button'), { type: 'button', tabIndex: -1 });
    remove.setAttribute('aria-label', translate('Remove {name}', { name }));
    remove.addEventListener('mousedown', (press) => press.preventDefault());
    remove.addEventListener('click', () => {
      const from = position();
      if (from !== undefined)
        this.view.dispatch(closeHistory(this.view.state.tr).delete(from, from + chip.nodeSize));
    });
    dom.append(remove);
    return { dom, stopEvent: (event) => event.target === remove };
  }
}

function stateOf(doc: Node): EditorState {
  return EditorState.create({ doc, selection: Selection.atEnd(doc), plugins: [history(), keymap(KEYS)] });
}

function drawLink(href: string): HTMLElement {
  // Not translated: a link's relation.
  const rel = 'noopener noreferrer';
  return Object.assign(document.createElement('a'), { href, rel, target: '_blank', className: 'link' });
}
