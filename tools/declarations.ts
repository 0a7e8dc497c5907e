import type { Plugin, parseAst } from 'vite';

type Statement = ReturnType<typeof parseAst>['body'][number];

interface Declaration {
  readonly names: readonly string[];
  readonly text: string;
  readonly words: ReadonlySet<string>; // all in it that could be names
}

const wordsOf = (text: string) => new Set(text.match(/[\p{ID_Start}$_][\p{ID_Continue}$]*/gu));

/** What a statement declares; nothing when it does anything else. */
function namesOf(statement: Statement): readonly string[] | null {
  if (statement.type === 'FunctionDeclaration' || statement.type === 'ClassDeclaration')
    return statement.id && [statement.id.name];
  if (statement.type !== 'VariableDeclaration' || statement.kind !== 'const') return null;
  const named = statement.declarations.flatMap(({ id }) =>
    id.type === 'ObjectPattern' ? id.properties.map(({ value }) => value) : id,
  );
  const names = named.flatMap((id) => (id?.type === 'Identifier' ? id.name : []));
  return names.length === named.length ? names : null;
}

/** Declarations that need each other in a circle belong together: each is given the first one of its circle. */
function circlesOf(declarations: readonly Declaration[]): readonly number[] {
  const places = new Map(declarations.flatMap(({ names }, place) => names.map((name) => [name, place])));
  const needed = declarations.map(({ words }) => [...words].flatMap((word) => places.get(word) ?? []));
  const reached = declarations.map((_, from) => {
    const seen = new Set<number>();
    const walk = (place: number) => {
      for (const next of needed[place]!)
        if (!seen.has(next)) {
          seen.add(next);
          walk(next);
        }
    };
    walk(from);
    return seen;
  });
  return declarations.map((_, one) =>
    reached.findIndex((seen, other) => one === other || (seen.has(one) && reached[one]!.has(other))),
  );
}

const PART = '\0part:'; // followed by the module's path, "#" and a number

/**
 * Makes a module of every declaration in these folders, so that what only later parts of the app use is
 * fetched with them, wherever it stands. A declaration that nobody uses is dropped, whatever making it does.
 */
export function declarationsApart(folders: readonly string[]): Plugin {
  const parts = new Map<string, string>();
  let ours: readonly string[] = [];
  return {
    name: 'declarations-apart',
    apply: 'build',
    enforce: 'post', // after types and markup have become plain script
    configResolved({ root }) {
      ours = folders.map((folder) => `${root}/${folder}/`);
    },
    resolveId: {
      order: 'pre',
      handler(source, importer, options) {
        if (source.startsWith(PART)) return source;
        if (!importer?.startsWith(PART)) return null;
        const module = importer.slice(PART.length, importer.lastIndexOf('#'));
        return this.resolve(source, module, { ...options, skipSelf: true });
      },
    },
    load(id) {
      const code = parts.get(id);
      return code === undefined ? null : { code, moduleSideEffects: false };
    },
    transform(code, id) {
      // a module that fetches others, or does something when it is read, stays whole
      if (!/\.tsx?$/.test(id) || !ours.some((folder) => id.startsWith(folder))) return null;
      if (/\bimport(\(|\.meta)/.test(code)) return null;
      const imports = new Map<string, string>(); // by the name that is imported
      const declarations: Declaration[] = [];
      const offered: { readonly name: string; readonly as: string }[] = [];
      const passedOn: string[] = [];
      const textOf = ({ start, end }: { readonly start: number; readonly end: number }) =>
        code.slice(start, end);

      for (const statement of this.parse(code).body) {
        if (statement.type === 'ImportDeclaration') {
          if (!statement.specifiers.length) return null;
          for (const specifier of statement.specifiers) {
            const taken =
              specifier.type === 'ImportSpecifier' ? `{ ${textOf(specifier)} }` : textOf(specifier);
            imports.set(specifier.local.name, `import ${taken} from ${textOf(statement.source)};`);
          }
        } else if ('source' in statement && statement.source) {
          passedOn.push(textOf(statement));
        } else if (statement.type === 'ExportNamedDeclaration' && !statement.declaration) {
          for (const { local, exported } of statement.specifiers)
            offered.push({ name: textOf(local), as: textOf(exported) });
        } else {
          const isOffered = statement.type === 'ExportNamedDeclaration';
          const declaration = (isOffered && statement.declaration) || statement;
          const names = namesOf(declaration);
          if (!names) return null;
          const text = textOf(declaration);
          declarations.push({ names, text, words: wordsOf(text) });
          if (isOffered) offered.push(...names.map((name) => ({ name, as: name })));
        }
      }

      const circles = circlesOf(declarations);
      const homes = new Map(
        declarations.flatMap(({ names }, place) =>
          names.map((name) => [name, `${PART}${id}#${circles[place]}`] as const),
        ),
      );
      if (offered.some(({ name }) => !homes.has(name))) return null;
      for (const home of new Set(homes.values())) {
        const own = declarations.filter(({ names }) => homes.get(names[0]!) === home);
        const needed = [...new Set(own.flatMap(({ words }) => [...words]))].flatMap((word) => {
          const other = homes.get(word);
          if (other === home) return [];
          return other ? `import { ${word} } from ${JSON.stringify(other)};` : (imports.get(word) ?? []);
        });
        const names = own.flatMap(({ names }) => names).join(', ');
        parts.set(home, [...needed, ...own.map(({ text }) => text), `export { ${names} };`].join('\n'));
      }
      const doors = offered.map(
        ({ name, as }) => `export { ${name} as ${as} } from ${JSON.stringify(homes.get(name))};`,
      );
      return { code: [...passedOn, ...doors].join('\n'), map: null };
    },
  };
}
