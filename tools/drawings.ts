import { readFileSync, writeFileSync } from 'node:fs';
import { firstIcons, registry } from '../app/ui/icons/registry';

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

const lineOf = (drawing: string) => drawing.replace(/-fill$/, '');

/** Writes the icons with their drawings, but for drawings that are in an earlier file. */
function write(file: string, icons: readonly string[], drawings: readonly string[]) {
  const names = icons.map((icon) => `  '${icon}': '${registry.get(icon)}',\n`);
  const paths = drawings.toSorted().map((name) => `  '${name}': '${path(name)}',\n`);
  writeFileSync(
    new URL(`../app/ui/icons/${file}`, import.meta.url),
    `// Made by tools/drawings.ts. Drawings: Phosphor Icons, MIT licence.
export const names: Record<string, string> = {\n${names.join('')}};\n
export const drawings: Record<string, string> = {\n${paths.join('')}};\n`,
  );
}

const first = new Set<string>(firstIcons);
const others = [...registry.keys()].filter((icon) => !first.has(icon));
const firstDrawings = new Set(['dot-outline-fill', ...firstIcons.map((icon) => registry.get(icon)!)]);
const all = new Set([...registry.values(), ...[...registry.values()].map(lineOf)]);
write('drawings.ts', firstIcons, [...firstDrawings]);
write(
  'moreDrawings.ts',
  others,
  [...all].filter((name) => !firstDrawings.has(name)),
);
