export * from '../store/operators';
