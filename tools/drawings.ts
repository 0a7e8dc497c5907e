import { readFileSync, writeFileSync } from 'node:fs';
import { firstIcons, drawingOf, registry } from '../app/ui/icons/registry';

// Takes the drawings that the app's icons name out of the icon package, so that only they are shipped.
// A filled one brings its line too: menus and buttons show lines.

const assets = new URL('../node_modules/@phosphor-icons/core/assets/', import.meta.url);

function path(drawing: string): string {
  const [, style] = /-(fill|bold)$/.exec(drawing) ?? [];
  // lines are drawn as fine as they come and thickened by the style sheet
  const file = style ? `${style}/${drawing}.svg` : `thin/${drawing}-thin.svg`;
  const found = [...readFileSync(new URL(file, assets), 'utf8').matchAll(/ d="([^"]+)"/g)];
  if (found.length !== 1) throw new Error(`${drawing} is not one path`);
  return found[0]![1]!;
}

function write(file: string, constant: string, names: Iterable<string>) {
  const rows = [...names].sort().map((name) => `  '${name}': '${path(name)}',\n`);
  writeFileSync(
    new URL(`../app/ui/icons/${file}`, import.meta.url),
    `// Made by tools/drawings.ts. Drawings: Phosphor Icons, MIT licence.\nexport const ${constant}: Record<string, string> = {\n${rows.join('')}};\n`,
  );
}

const used = [...registry.values()];
const all = new Set([...used, ...used.map((name) => name.replace(/-fill$/, ''))]);
const first = new Set([drawingOf(''), ...firstIcons.map(drawingOf)]);
write('drawings.ts', 'drawings', first);
write(
  'moreDrawings.ts',
  'moreDrawings',
  [...all].filter((name) => !first.has(name)),
);
