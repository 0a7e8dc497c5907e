import { readFileSync, writeFileSync } from 'node:fs';
import { registry } from '../app/ui/icons/registry';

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

const used = [...registry.values()];
const names = new Set([...used, ...used.map((name) => name.replace(/-fill$/, ''))]);
const rows = [...names].sort().map((name) => `  '${name}': '${path(name)}',\n`);
writeFileSync(
  new URL('../app/ui/icons/drawings.ts', import.meta.url),
  `// Made by tools/drawings.ts. Drawings: Phosphor Icons, MIT licence.\nexport const drawings: Readonly<Record<string, string>> = {\n${rows.join('')}};\n`,
);
