import fs from 'node:fs';
import path from 'node:path';
import {
  getNamedType,
  getOperationAST,
  type GraphQLInputType,
  type GraphQLOutputType,
  type GraphQLSchema,
  isEnumType,
  isInputObjectType,
  isListType,
  isNonNullType,
  isObjectType,
  Kind,
  parse,
  type SelectionSetNode,
  typeFromAST,
  validate,
} from 'graphql';
import ts from 'typescript';

const src = path.join(__dirname, '../src');
const scalars: Record<string, string> = {
  ID: 'string',
  String: 'string',
  Int: 'number',
  Float: 'number',
  Boolean: 'boolean',
  Json: 'unknown',
  Numeric: 'string | number',
};

const sources = new Map<string, ts.SourceFile>();
function sourceOf(file: string): ts.SourceFile {
  let source = sources.get(file);
  if (!source) sources.set(file, (source = ts.createSourceFile(file, fs.readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true)));
  return source;
}

function fileOf(specifier: string, from: string): string | undefined {
  const base = specifier.startsWith('#/') ? path.join(src, specifier.slice(2)) : path.resolve(path.dirname(from), specifier);
  return [`${base}.ts`, `${base}.tsx`].find((file) => fs.existsSync(file));
}

/** The text of a constant of that name in the file, or where it imports it from. */
function constant(name: string, source: ts.SourceFile): string | undefined {
  for (const statement of source.statements) {
    if (ts.isVariableStatement(statement)) {
      const found = statement.declarationList.declarations.find((one) => one.name.getText() === name);
      if (found?.initializer) return textOf(found.initializer, source);
    } else if (ts.isImportDeclaration(statement)) {
      const named = statement.importClause?.namedBindings;
      const found = named && ts.isNamedImports(named) && named.elements.find((one) => one.name.text === name);
      const file = found && fileOf((statement.moduleSpecifier as ts.StringLiteral).text, source.fileName);
      if (file) return constant((found.propertyName ?? found.name).text, sourceOf(file));
    }
  }
  return undefined;
}

function textOf(node: ts.Expression, source: ts.SourceFile): string | undefined {
  if (ts.isStringLiteralLike(node)) return node.text;
  if (ts.isIdentifier(node)) return constant(node.text, source);
  if (ts.isAsExpression(node)) return textOf(node.expression, source);
  if (!ts.isTemplateExpression(node)) return undefined;
  const parts = node.templateSpans.map((span) => [textOf(span.expression, source), span.literal.text]).flat();
  return parts.includes(undefined) ? undefined : node.head.text + parts.join('');
}

/** Every text in the app that is given to `graphql` and can be known without running it, with the file that it stands in. */
function documents(): Map<string, string> {
  const found = new Map<string, string>();
  for (const name of fs.readdirSync(src, { recursive: true }) as string[]) {
    const file = path.join(src, name);
    if (!/\.tsx?$/.test(name) || !fs.readFileSync(file, 'utf8').includes('graphql(')) continue;
    const source = sourceOf(file);
    const visit = (node: ts.Node): void => {
      if (ts.isCallExpression(node) && node.expression.getText() === 'graphql' && node.arguments.length === 1) {
        const text = textOf(node.arguments[0]!, source);
        if (text) found.set(text, name);
      }
      ts.forEachChild(node, visit);
    };
    visit(source);
  }
  return found;
}

const nullable = (type: GraphQLInputType | GraphQLOutputType, text: string) => (isNonNullType(type) ? text : `${text} | null`);

function output(type: GraphQLOutputType, fields?: SelectionSetNode): string {
  const inner = isNonNullType(type) ? type.ofType : type;
  if (isListType(inner)) return nullable(type, `(${output(inner.ofType as GraphQLOutputType, fields)})[]`);
  const named = getNamedType(inner);
  if (isObjectType(named)) {
    const rows = fields!.selections.map((field) => {
      if (field.kind !== Kind.FIELD) throw new Error('a fragment');
      const name = JSON.stringify((field.alias ?? field.name).value);
      if (field.name.value === '__typename') return `${name}: ${JSON.stringify(named.name)}`;
      return `${name}: ${output(named.getFields()[field.name.value]!.type, field.selectionSet)}`;
    });
    return nullable(type, `{ ${rows.join('; ')} }`);
  }
  return nullable(type, leaf(named));
}

const leaf = (type: ReturnType<typeof getNamedType>) =>
  isEnumType(type)
    ? type
        .getValues()
        .map(({ name }) => JSON.stringify(name))
        .join(' | ')
    : `(${scalars[type!.name] ?? 'unknown'})`;

function input(type: GraphQLInputType): string {
  const inner = isNonNullType(type) ? type.ofType : type;
  if (isListType(inner)) return nullable(type, `readonly (${input(inner.ofType as GraphQLInputType)})[]`);
  const named = getNamedType(inner);
  return nullable(type, isInputObjectType(named) ? named.name : leaf(named));
}

const field = (name: string, type: GraphQLInputType) =>
  `${name}${isNonNullType(type) ? '' : '?'}: ${input(type)}${isNonNullType(type) ? '' : ' | undefined'}`;

/**
 * The types of all documents, worked out here once: the compiler would take several times as long as for all the rest of the
 * app. A document that isn't among them, as one that is just being written, is still worked out by the compiler.
 */
export function documentTypes(schema: GraphQLSchema): { text: string; wrong: string[] } {
  const wrong: string[] = [];
  const inputs = Object.values(schema.getTypeMap())
    .filter(isInputObjectType)
    .map(
      (type) =>
        `interface ${type.name} { ${Object.values(type.getFields())
          .map((one) => field(one.name, one.type))
          .join('; ')} }`,
    );
  const rows = [...documents()].flatMap(([text, file]) => {
    try {
      const document = parse(text);
      const errors = validate(schema, document);
      if (errors.length > 0) throw new Error(errors[0]!.message);
      const operation = getOperationAST(document);
      if (!operation || document.definitions.length > 1) return [];
      const variables = (operation.variableDefinitions ?? []).map((one) =>
        field(one.variable.name.value, typeFromAST(schema, one.type) as GraphQLInputType),
      );
      const answer = output(schema.getRootType(operation.operation)!, operation.selectionSet).replace(/ \| null$/, '');
      return `${JSON.stringify(text)}: TadaDocumentNode<${answer}, { ${variables.join('; ')} }>;`;
    } catch (error) {
      wrong.push(`${file}: ${(error as Error).message}`);
      return [];
    }
  });
  return {
    text: `import type { TadaDocumentNode } from 'gql.tada';\n\n${inputs.join('\n')}\n\ndeclare module 'gql.tada' {\n  interface setupCache {\n    ${rows.join('\n    ')}\n  }\n}\n`,
    wrong,
  };
}
