import { type GraphQLSchema, buildSchema, execute, parse, validate } from 'graphql';
import type { Call, Feature } from './feature.ts';

interface Operation {
  query: string;
  variables?: Record<string, unknown>;
}

export function createSchema(features: Feature[]): GraphQLSchema {
  return buildSchema(['type Query { _: Boolean }', ...features.map(({ types = '' }) => types)].join('\n'));
}

/** Answers an operation. A query that doesn't fit the schema is noted in `world.problems`. */
export async function answer(schema: GraphQLSchema, features: Feature[], operation: Operation, call: Call) {
  const document = parse(operation.query);
  const errors = validate(schema, document);
  if (errors.length) {
    call.world.problems.push(...errors.map(({ message }) => `GraphQL: ${message}`));
    return { errors };
  }
  const rootValue = Object.assign({}, ...features.map(({ queries }) => queries));
  return execute({ schema, document, rootValue, contextValue: call, variableValues: operation.variables });
}
