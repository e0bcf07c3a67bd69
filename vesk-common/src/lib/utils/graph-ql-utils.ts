export * from '../graphql/graph-ql-utils';
